/*
 * Hands out the numbers of a fixed list in order, begins again after the last one, and fits each
 * into the requested range. The draws of all methods go through Next and share one position in the
 * list.
 */
#include "framework/random/pseudo_random.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/numbers.h"

namespace Ostrel::Nembra::Utilities {

float PseudoRandomNumberGenerator::Next() {
  if (numbers_.empty()) throw OutOfRange("A pseudo-random generator without numbers was asked for one");
  const float next = numbers_[next_];
  next_ = (next_ + 1) % numbers_.size();
  return next;
}

float PseudoRandomNumberGenerator::ValueInRange(float minInclusive, float maxExclusive) {
  constexpr float BelowMaximum = 0.00001f;
  const float next = Next();
  if (maxExclusive <= minInclusive) throw InvalidArgument("Max must be greater than min", "maxExclusive");
  // For the range 0 to 1, a listed -2 gives 0 and a listed 1.5 gives 0.99999.
  if (next < minInclusive) return minInclusive;
  return next >= maxExclusive ? maxExclusive - BelowMaximum : next;
}

int PseudoRandomNumberGenerator::ValueInRange(int minInclusive, int maxExclusive) {
  if (maxExclusive <= minInclusive) throw InvalidArgument("Max must be greater than min", "maxExclusive");
  // For the range 1 to 4, a listed 7 gives 3. The check above ensures that the lower bound of the
  // clamp is not over the upper one.
  return std::clamp(ToInt32(Next()), minInclusive, maxExclusive - 1);
}

}  // namespace Ostrel::Nembra::Utilities
