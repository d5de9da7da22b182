#pragma once
#include <cstdint>

namespace engine::baker {

// Random numbers for shapes. They have a generator of their own, so that no change elsewhere reshapes the world.
class Dice {
 public:
  explicit Dice(std::uint32_t seed) : state_(seed * 2654435761u + 12345u) {
    if (!state_) state_ = 1;
    Next();
    Next();
  }
  std::uint32_t Next() {
    state_ ^= state_ << 13;
    state_ ^= state_ >> 17;
    return state_ ^= state_ << 5;
  }
  float Unit() { return static_cast<float>(Next() >> 8) / 16777216.f; }  // 0 to below 1
  float Between(float low, float high) { return low + (high - low) * Unit(); }
  bool Chance(float likely) { return Unit() < likely; }

 private:
  std::uint32_t state_;
};

}  // namespace engine::baker
