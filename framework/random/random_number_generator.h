#pragma once
#include <concepts>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// All random decisions of the game use one of these, so that a run can be repeated from its seed.
class IRandomNumberGenerator {
 public:
  virtual ~IRandomNumberGenerator() = default;

  virtual int Seed() const = 0;
  virtual void SetSeed(int seed) = 0;  // starts the sequence again

  virtual float ValueBetween0And1() = 0;
  // By rounding, about one float in 30 million equals the maximum.
  virtual float ValueFrom0To(float maxExclusive) = 0;
  virtual int ValueFrom0To(int maxExclusive) = 0;
  virtual float ValueInRange(float minInclusive, float maxExclusive) = 0;
  virtual int ValueInRange(int minInclusive, int maxExclusive) = 0;

  // Whole numbers and floats are drawn differently, so mixed arguments do not compile.
  template <class T>
  void ValueFrom0To(T) = delete;
  template <class A, class B>
  void ValueInRange(A, B) = delete;
};

}  // namespace Ostrel::Nembra::Utilities
