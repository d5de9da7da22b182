#pragma once
#include <vector>

#include "framework/random/random_number_generator.h"

namespace Ostrel::Nembra::Utilities {

// Replays a fixed list of numbers, each clamped to the requested range. For tests.
class PseudoRandomNumberGenerator final : public IRandomNumberGenerator {
 public:
  explicit PseudoRandomNumberGenerator(std::vector<float> randomNumbers) : numbers_(std::move(randomNumbers)) {}

  int Seed() const override { return seed_; }  // has no influence on the numbers
  void SetSeed(int seed) override { seed_ = seed; }
  float ValueBetween0And1() override { return ValueInRange(0.f, 1.f); }
  float ValueFrom0To(float maxExclusive) override { return ValueInRange(0.f, maxExclusive); }
  int ValueFrom0To(int maxExclusive) override { return ValueInRange(0, maxExclusive); }
  float ValueInRange(float minInclusive, float maxExclusive) override;  // takes a number even when the range is invalid
  int ValueInRange(int minInclusive, int maxExclusive) override;
  using IRandomNumberGenerator::ValueFrom0To;
  using IRandomNumberGenerator::ValueInRange;

 private:
  float Next();

  std::vector<float> numbers_;
  std::size_t next_ = 0;
  int seed_ = 0;
};

}  // namespace Ostrel::Nembra::Utilities
