#pragma once
#include <concepts>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Every random decision of the game takes one of these, so that a run can be replayed from its seed.
class IRandomNumberGenerator {
 public:
  virtual ~IRandomNumberGenerator() = default;

  virtual int Seed() const = 0;
  virtual void SetSeed(int seed) = 0;  // starts the sequence again

  virtual float ValueBetween0And1() = 0;
  // Float draws may come out equal to their maximum: one in some 30 million is rounded up to it.
  virtual float ValueFrom0To(float maxExclusive) = 0;
  virtual int ValueFrom0To(int maxExclusive) = 0;
  virtual float ValueInRange(float minInclusive, float maxExclusive) = 0;
  virtual int ValueInRange(int minInclusive, int maxExclusive) = 0;

  // Whole numbers and floats draw differently: say which you mean.
  template <class T>
  void ValueFrom0To(T) = delete;
  template <class A, class B>
  void ValueInRange(A, B) = delete;
};

}  // namespace Ostrel::Nembra::Utilities
