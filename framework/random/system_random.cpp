/*
 * Turns the output of one engine::Random into floats and whole numbers within a range. The float
 * methods scale ValueBetween0And1, while the whole-number methods ask the engine directly. Ranges
 * are checked before random_ is touched, so a rejected call does not shift the sequence.
 */
#include "framework/random/system_random.h"

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::Utilities {
namespace {

template <class T>
void CheckRange(T min, T max) {
  // Equal bounds are refused too: since the maximum is excluded, 5 to 5 contains no value.
  if (max <= min) throw InvalidArgument("Max must be greater than min", "maxExclusive");
}

}  // namespace

SystemRandomRandomNumberGenerator::SystemRandomRandomNumberGenerator() : random_(engine::Random::FreshSeed()) {}

void SystemRandomRandomNumberGenerator::SetSeed(int seed) {
  // Replaces the whole state, so what was drawn before has no influence on the new sequence.
  random_ = engine::Random(seed);
  seed_ = seed;
}

float SystemRandomRandomNumberGenerator::ValueBetween0And1() { return static_cast<float>(random_.Unit()); }

float SystemRandomRandomNumberGenerator::ValueFrom0To(float maxExclusive) {
  if (maxExclusive <= 0) throw InvalidArgument("Max must be greater than zero", "maxExclusive");
  return ValueBetween0And1() * maxExclusive;
}

int SystemRandomRandomNumberGenerator::ValueFrom0To(int maxExclusive) {
  // Zero has its own exception type, on which GetRandomItem relies for an empty list.
  if (maxExclusive == 0) throw InvalidArgument("Max must be greater than zero", "maxExclusive");
  if (maxExclusive < 0) throw OutOfRange("Max must not be negative");
  return random_.Below(maxExclusive);
}

float SystemRandomRandomNumberGenerator::ValueInRange(float minInclusive, float maxExclusive) {
  CheckRange(minInclusive, maxExclusive);
  // For 10 to 20, a draw of 0.25 gives 10 * 0.25 + 10 = 12.5.
  return (maxExclusive - minInclusive) * ValueBetween0And1() + minInclusive;
}

int SystemRandomRandomNumberGenerator::ValueInRange(int minInclusive, int maxExclusive) {
  CheckRange(minInclusive, maxExclusive);
  return random_.Between(minInclusive, maxExclusive);
}

}  // namespace Ostrel::Nembra::Utilities
