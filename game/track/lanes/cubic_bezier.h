#pragma once
#include <glm/vec3.hpp>

#include "engine/math/vector.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Calculates in double precision, because far from the origin neighbouring points would jitter in single precision.
inline Vec3 CubicBezier(Vec3 start, Vec3 startHandle, Vec3 endHandle, Vec3 end, float t) {
  const glm::dvec3 a(start), b = glm::dvec3(startHandle) - a, c = glm::dvec3(endHandle) - a, d = glm::dvec3(end) - a;
  const double u = t;
  return Vec3(a + u * (3.0 * b + u * (3.0 * c - 6.0 * b + u * (3.0 * b - 3.0 * c + d))));
}

// The handles of a point of a curve, relative to the point.
struct BezierHandles {
  Vec3 In{0}, Out{0};
};

// The curve runs through the point in parallel to the bisector of both ways; without both ways it has no handles there.
inline BezierHandles HandlesBetween(Vec3 toPrevious, Vec3 toNext) {
  constexpr float HandleShare = 0.39f;  // of the distance to the next point; makes a quarter turn look round
  const float back = Length(toPrevious), on = Length(toNext);
  if (back == 0 || on == 0) return {};
  const Vec3 direction = Normalized(toNext * (back / on) - toPrevious);
  return {direction * (-back * HandleShare), direction * (on * HandleShare)};
}

}  // namespace Ostrel::Nembra::RunnerMode
