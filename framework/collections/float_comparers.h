#pragma once
#include <limits>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities::FloatComparers {

// Ascending order of distances. A difference within `epsilon` counts as equal.
class Ascending {
 public:
  explicit Ascending(float epsilon = std::numeric_limits<float>::denorm_min()) : epsilon_(epsilon) {}
  int Compare(float distanceA, float distanceB) const {
    const float difference = distanceA - distanceB;
    return difference < -epsilon_ ? -1 : difference > epsilon_ ? 1 : 0;
  }
  bool operator()(float distanceA, float distanceB) const { return Compare(distanceA, distanceB) < 0; }

 private:
  float epsilon_;
};

}  // namespace Ostrel::Nembra::Utilities::FloatComparers
