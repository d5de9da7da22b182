#pragma once
#include <cstdint>
#include <memory>

#include "engine/rendering/texture.h"

namespace engine {

// Where the world is drawn when it takes more, or fewer, pixels than the screen has.
class FineTarget {
 public:
  FineTarget(int width, int height, int samples);
  ~FineTarget();
  FineTarget(const FineTarget&) = delete;

  bool Fits(int width, int height, int samples) const {
    return width == picture_.Width() && height == picture_.Height() && samples == samples_;
  }
  void Begin();  // everything goes here from now on
  void Show(int width, int height);  // stretches it over the screen, where drawing goes again
  void FinishInto(const Texture& larger, int x, int y);  // from its lower left corner

 private:
  void Finish();
  int samples_;
  Texture picture_;
  std::uint32_t drawn_ = 0, finished_ = 0, buffers_[2] = {};
};

}  // namespace engine
