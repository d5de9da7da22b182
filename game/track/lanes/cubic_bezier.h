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

}  // namespace Ostrel::Nembra::RunnerMode
