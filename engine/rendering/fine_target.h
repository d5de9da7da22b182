#pragma once
#include <cstdint>
#include <memory>

#include "engine/rendering/texture.h"

namespace engine {

// A picture in memory, into which the world is drawn with more, or fewer, pixels than the screen has.
class FineTarget {
 public:
  FineTarget(int width, int height, int samples);
  ~FineTarget();
  FineTarget(const FineTarget&) = delete;

  bool Fits(int width, int height, int samples) const {
    return width == picture_.Width() && height == picture_.Height() && samples == samples_;
  }
  int Width() const { return picture_.Width(); }
  int Height() const { return picture_.Height(); }
  void Begin();  // from now on everything is drawn into it
  void Show(int width, int height);  // stretches it over the screen, into which everything is drawn again
  void FinishInto(const Texture& larger, int x, int y);  // copies it into a texture, with its lower left corner at x, y

 private:
  void Finish();
  int samples_;
  Texture picture_;
  std::uint32_t drawn_ = 0, finished_ = 0, buffers_[2] = {};
};

}  // namespace engine
