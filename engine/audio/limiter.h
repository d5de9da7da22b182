#pragma once
#include <array>
#include <cstddef>
#include <span>

namespace engine {

// Turns a stereo mix down while its peaks would rise above a ceiling, and slowly up again. Peaks between two samples
// count, too: the converter behind the sound card brings them out, and they would crackle there. It looks two blocks
// ahead, so the mix leaves it 3 ms late.
class Limiter {
 public:
  explicit Limiter(int rate);  // samples a second
  void Process(std::span<float> samples);  // left and right in turn; 1 is full scale

 private:
  static constexpr std::size_t Block = 64, Line = 256;  // frames; Line is the length of the delay line
  static constexpr float Ceiling = 0.84f;  // -1.5 decibels: half a decibel is left for the sound card's own filters
  struct Frame {
    float Left = 0, Right = 0;
  };

  const Frame& Before(std::size_t frames) const { return line_[(now_ - frames) % Line]; }
  float Peak() const;
  void BeginBlock();

  float rise_;  // share of the way back to full volume in each block
  std::array<Frame, Line> line_{};
  std::size_t now_ = 0, loud_ = 0;  // now_: frames since the start; loud_: the latest frame that was loud
  float peak_ = 0;  // highest level so far in the block that comes in
  float held_ = 1;  // volume that the last complete block allows
  float from_ = 1, to_ = 1;  // volume at the start and the end of the block that is being played
};

}  // namespace engine
