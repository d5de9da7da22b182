/*
 * Draws evenly spaced values by picking a random step number and scaling it. The constructor
 * rejects bad ranges, but fields filled through Describe bypass it, so GetValue checks again
 * before it draws.
 */
#include "framework/random/random_stepped_range.h"

#include <cmath>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "framework/random/system_random.h"

namespace Ostrel::Nembra::Utilities {

void RandomSteppedRange::Describe(TypeBuilder<RandomSteppedRange>& type) {
  type.Field("MinInclusive", &RandomSteppedRange::MinInclusive_)
      .Field("Max", &RandomSteppedRange::Max_)
      .Field("StepSize", &RandomSteppedRange::StepSize_);
}

RandomSteppedRange::RandomSteppedRange(float minInclusive, float max, float stepSize)
    : MinInclusive_(minInclusive), Max_(max), StepSize_(stepSize) {
  if (max <= minInclusive) throw InvalidArgument("Maximum value must be greater than min value", "max");
  if (stepSize <= 0) throw InvalidArgument("Step size must be a positive number", "stepSize");
  if (stepSize >= max - minInclusive) {
    throw InvalidArgument("Step size must be smaller than the size of the range", "stepSize");
  }
}

IRandomNumberGenerator& RandomSteppedRange::RandomNumberGenerator() {
  // Looked up at the first draw, so a range can be built before the shared generator exists. The
  // pointer is not owned: a generator that was set must outlive its use here.
  if (!generator_) generator_ = &SystemRandomRandomNumberGenerator::GlobalSharedInstance();
  return *generator_;
}

float RandomSteppedRange::GetValue() {
  // The 1 is for the minimum itself. From 0 to 1 in steps of 0.25 there are 4 + 1 = 5 values; in
  // steps of 0.3 there are 3 + 1 = 4, the last near 0.9.
  const float steps = std::floor(std::abs(Max_ - MinInclusive_) / StepSize_) + 1;
  // Written as negations so that NaN is refused as well. The upper limit keeps the conversion to
  // int below defined.
  if (!(StepSize_ > 0) || !(steps < 2147483648.f)) {  // values from data files are not checked by the constructor
    throw InvalidOperation(Format("A range from {0} to {1} has no steps of {2}", MinInclusive_, Max_, StepSize_));
  }
  const int step = RandomNumberGenerator().ValueFrom0To(static_cast<int>(steps));
  return MinInclusive_ + StepSize_ * static_cast<float>(step);
}

}  // namespace Ostrel::Nembra::Utilities
