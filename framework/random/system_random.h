#pragma once
#include "engine/math/random.h"
#include "framework/random/random_number_generator.h"

namespace Ostrel::Nembra::Utilities {

// The generator in use everywhere. Each call takes one draw, a refused one none; only a range of whole numbers beyond
// 31 bits takes two.
class SystemRandomRandomNumberGenerator final : public IRandomNumberGenerator {
 public:
  SystemRandomRandomNumberGenerator();  // differs from run to run; its seed reads 0
  explicit SystemRandomRandomNumberGenerator(int seed) : random_(seed), seed_(seed) {}

  // For decisions that need not repeat.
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
