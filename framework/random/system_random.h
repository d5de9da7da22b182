#pragma once
#include "engine/math/random.h"
#include "framework/random/random_number_generator.h"

namespace Ostrel::Nembra::Utilities {

// The usual generator. Each call takes one draw; ranges of whole numbers that need more than 31 bits take two, and
// calls that throw take none.
class SystemRandomRandomNumberGenerator final : public IRandomNumberGenerator {
 public:
  SystemRandomRandomNumberGenerator();  // with a random seed, although Seed() returns 0
  explicit SystemRandomRandomNumberGenerator(int seed) : random_(seed), seed_(seed) {}

  // For decisions that need not be repeatable.
  static SystemRandomRandomNumberGenerator& GlobalSharedInstance() { return *globalSharedInstance; }
  inline static constinit SystemRandomRandomNumberGenerator* globalSharedInstance = nullptr;

  int Seed() const override { return seed_; }
  void SetSeed(int seed) override;
  float ValueBetween0And1() override;
  float ValueFrom0To(float maxExclusive) override;
  int ValueFrom0To(int maxExclusive) override;
  float ValueInRange(float minInclusive, float maxExclusive) override;
  int ValueInRange(int minInclusive, int maxExclusive) override;
  using IRandomNumberGenerator::ValueFrom0To;
  using IRandomNumberGenerator::ValueInRange;

 private:
  engine::Random random_;
  int seed_ = 0;
};

}  // namespace Ostrel::Nembra::Utilities
