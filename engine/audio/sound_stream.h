#pragma once
#include <array>
#include <fstream>
#include <vector>

#include "engine/audio/sound_clip.h"

namespace engine {

// A long clip on its way to the sound device, which has the next three seconds of it. Those that start together stay
// together to the sample, as long as no frame takes longer than that.
class SoundStream {
 public:
  SoundStream(const SoundClip& clip, unsigned voice, bool loops);
  ~SoundStream();  // the voice has let go of it
  SoundStream(const SoundStream&) = delete;
  SoundStream& operator=(const SoundStream&) = delete;

  void Feed(bool loops);  // once a frame
  bool HasMore() const { return loops_ || next_ < frames_; }  // than the device has
  std::size_t First() const { return first_; }  // the frame of the clip from which the voice counts

 private:
  static constexpr int Pieces = 6, PiecesASecond = 2;
  void Add();

  std::ifstream file_;
  Pcm kind_;  // without samples
  std::size_t frames_ = 0, first_ = 0, next_ = 0;
  unsigned voice_;
  bool loops_;
  std::array<unsigned, Pieces> buffers_{};
  std::vector<unsigned> free_;
};

}  // namespace engine
