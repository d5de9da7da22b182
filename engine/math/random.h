#pragma once
#include <cstdint>

namespace engine {

// Knuth's subtractive generator. Equal seeds give equal draws on every machine, and each call below takes exactly one
// draw unless it says otherwise: that, too, is part of what a seed promises.
class Random {
 public:
  explicit Random(std::int32_t seed);  // a seed and its negative are the same
  static std::int32_t FreshSeed();  // differs from run to run

  std::int32_t Draw();  // 0 to 2147483646
  double Unit();  // 0 to below 1
  std::int32_t Below(std::int32_t maximum);  // 0 to below maximum, which must not be negative
  // From low to below high. Takes two draws when the range needs more than 31 bits.
  std::int32_t Between(std::int32_t low, std::int32_t high);

 private:
  std::int32_t table_[56];  // the first is never used
  int at_ = 0, other_ = 21;
};

}  // namespace engine
