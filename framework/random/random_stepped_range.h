#pragma once
#include "engine/data/describe.h"
#include "framework/random/random_number_generator.h"

namespace Ostrel::Nembra::Utilities {

// Draws one of the values min, min + step, min + 2 steps … up to max.
class RandomSteppedRange {
 public:
  RandomSteppedRange() = default;
  RandomSteppedRange(float minInclusive, float max, float stepSize);
  static void Describe(TypeBuilder<RandomSteppedRange>& type);

  float GetValue();  // takes one draw

  IRandomNumberGenerator& RandomNumberGenerator();  // GlobalSharedInstance unless another one was set
  void SetRandomNumberGenerator(IRandomNumberGenerator* generator) { generator_ = generator; }

 private:
  float MinInclusive_ = 0;  // smallest value
  float Max_ = 1;  // largest possible value; reached only if the range is a whole number of steps
  float StepSize_ = 1;  // distance between neighbouring values
  IRandomNumberGenerator* generator_ = nullptr;
};

}  // namespace Ostrel::Nembra::Utilities
