/*
 * Tests, grows and transforms boxes along the axes, stored as a centre and half sizes. Touching
 * faces count as contact.
 */
#include "engine/math/bounds.h"

#include <glm/common.hpp>
#include <limits>

namespace engine {

bool Bounds::Contains(Vec3 point) const {
  const Vec3 away = glm::abs(point - Centre);
  return away.x <= Extents.x && away.y <= Extents.y && away.z <= Extents.z;
}

bool Bounds::Overlaps(const Bounds& other) const {
  // Half sizes 1 and 2 overlap up to a distance of 3 between the centres.
  const Vec3 away = glm::abs(other.Centre - Centre), reach = Extents + other.Extents;
  return away.x <= reach.x && away.y <= reach.y && away.z <= reach.z;
}

void Bounds::Encapsulate(Vec3 point) { *this = Between(glm::min(Min(), point), glm::max(Max(), point)); }
void Bounds::Encapsulate(const Bounds& other) {
  *this = Between(glm::min(Min(), other.Min()), glm::max(Max(), other.Max()));
}

std::optional<float> Bounds::EntryOf(const Ray& ray) const {
  // Starting at 0 makes a ray from inside enter at 0 and rules out boxes behind it. For a box from
  // 2 to 4, origin 0 and direction 1 give 2; direction -1 gives leave = -2, a miss.
  float enter = 0, leave = std::numeric_limits<float>::infinity();
  for (int i = 0; i < 3; ++i) {
    if (ray.Direction[i] == 0) {
      // A ray parallel to these faces never crosses them, and dividing by 0 could give NaN.
      if (ray.Origin[i] < Min()[i] || ray.Origin[i] > Max()[i]) return {};
      continue;
    }
    const float a = (Min()[i] - ray.Origin[i]) / ray.Direction[i], b = (Max()[i] - ray.Origin[i]) / ray.Direction[i];
    enter = glm::max(enter, glm::min(a, b));
    leave = glm::min(leave, glm::max(a, b));
  }
  return enter <= leave ? std::optional(enter) : std::nullopt;
}

Vec3 Bounds::ClosestPoint(Vec3 point) const { return glm::clamp(point, Min(), Max()); }

Bounds Bounds::Transformed(const Mat4& matrix) const {
  Vec3 extents{0};
  // Absolute values keep turned axes from cancelling out. The result encloses the turned box: a
  // unit half square turned by 45° reaches 1.41.
  for (int i = 0; i < 3; ++i) extents += glm::abs(Vec3(matrix[i])) * Extents[i];
  return {TransformPoint(matrix, Centre), extents};
}

}  // namespace engine
