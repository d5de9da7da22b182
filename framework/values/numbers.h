#pragma once
#include "engine/errors/errors.h"
#include "engine/math/vector.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Comparisons with a tolerance. A difference of exactly the tolerance is equal; its sign does not matter. Not-a-number
// equals everything.
template <class Number>
struct TolerantComparison {
  static constexpr Number Tolerance = static_cast<Number>(6e-7);

  static Number AbsoluteValue(Number value) { return value < 0 ? -value : value; }
  static Number AbsoluteDifference(Number a, Number b) { return AbsoluteValue(a - b); }
  static bool AreEqual(Number a, Number b, Number tolerance = Tolerance) {
    return a == b || !(AbsoluteDifference(a, b) > AbsoluteValue(tolerance));
  }
  static bool GreaterThan(Number a, Number b, Number tolerance = Tolerance) {
    return a > b && !AreEqual(a, b, tolerance);
  }
  static bool LessThan(Number a, Number b, Number tolerance = Tolerance) { return a < b && !AreEqual(a, b, tolerance); }
  static bool GreaterThanOrEqual(Number a, Number b, Number tolerance = Tolerance) {
    return a > b || AreEqual(a, b, tolerance);
  }
  static bool LessThanOrEqual(Number a, Number b, Number tolerance = Tolerance) {
    return a < b || AreEqual(a, b, tolerance);
  }
};
using FloatExtensions = TolerantComparison<float>;
using DoubleExtensions = TolerantComparison<double>;

struct IntExtensions {
  // Wraps around: `min` follows `max`. Both belong to the range.
  static int Wrap(int value, int min, int max) {
    if (min >= max) throw InvalidArgument("Invalid range for integer wrap");
    const std::int64_t count = std::int64_t{max} - min + 1, steps = (std::int64_t{value} - min) % count;
    return static_cast<int>(min + (steps < 0 ? steps + count : steps));
  }
};

struct Vector3Extensions {
  static bool IsApproximately(Vec3 a, Vec3 b, float epsilon = 0.000001f) { return Distance(a, b) <= epsilon; }
  // Whether both have the same position along the axis, which need not have length 1: the tolerance is multiplied by
  // its length.
  static bool SharesAxisWith(Vec3 position, Vec3 other, Vec3 axis, float tolerance = 0.0001f) {
    return FloatExtensions::AbsoluteDifference(Dot(position, axis), Dot(other, axis)) < tolerance;
  }
};

}  // namespace Ostrel::Nembra::Utilities
