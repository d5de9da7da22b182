#pragma once
#include <array>
#include <fstream>
#include <vector>

#include "engine/audio/sound_clip.h"

namespace engine {

// Reads a long clip while it plays, three seconds ahead. Streams that start together stay in step to the sample, as
// long as no frame takes more than three seconds.
class SoundStream {
 public:
  SoundStream(const SoundClip& clip, unsigned voice, bool loops);
  ~SoundStream();  // may run only after the stream's buffers were taken from the voice
  SoundStream(const SoundStream&) = delete;
  SoundStream& operator=(const SoundStream&) = delete;

  void Feed(bool loops);  // once a frame
  bool HasMore() const { return loops_ || next_ < frames_; }  // whether there is more to read
  std::size_t First() const { return first_; }  // position in the clip, in frames, of the voice's first buffer

 private:
  static constexpr int Pieces = 6, PiecesASecond = 2;
  void Add();

  std::ifstream file_;
  Pcm kind_;  // channels and rate of the clip
  std::size_t frames_ = 0, first_ = 0, next_ = 0;
  unsigned voice_;
  bool loops_;
  std::array<unsigned, Pieces> buffers_{};
  std::vector<unsigned> free_;
};

}  // namespace engine
