/*
 * Makes convex solids from two rings of corners that match one to one. Box, Prism and Extrude only
 * place the rings, lower or front one first. Between joins them, which fixes the numbering of the
 * faces that callers of Hide rely on.
 */
#include "engine/baker/hull.h"

#include <cmath>

#include "engine/baker/dice.h"

namespace engine::baker {
namespace {

// Joins two rings of equal length: corners 0 to n - 1 and n to 2n - 1.
Hull Between(std::vector<Vec3> corners) {
  Hull hull{std::move(corners), {}, {}};
  const int n = static_cast<int>(hull.Corners.size() / 2);
  std::vector<int> first, second;
  for (int i = 0; i < n; ++i) {
    first.push_back(i);
    second.push_back(n + i);
  }
  // Both ends run round in the same sense, so the order of corners does not tell which way a face
  // looks.
  hull.Faces = {first, second};
  for (int i = 0; i < n; ++i) {
    const int next = (i + 1) % n;
    hull.Faces.push_back({i, next, n + next, n + i});
  }
  return hull;
}

}  // namespace

Hull& Hull::Hide(int face, Hiding how) {
  // Hidden stays empty until the first call, then has one entry per face.
  Hidden.resize(Faces.size(), Seen);
  Hidden[face] = how;
  return *this;
}

Hull& Hull::Shake(Dice& dice, float most) {
  for (Vec3& corner : Corners) {
    for (int axis = 0; axis < 3; ++axis) corner[axis] += dice.Between(-most, most);
  }
  return *this;
}

Hull Box(Vec3 size, float taper) {
  const float x = size.x / 2, z = size.z / 2, a = x * taper, b = z * taper, h = size.y;
  return Between({{-x, 0, -z}, {x, 0, -z}, {x, 0, z}, {-x, 0, z}, {-a, h, -b}, {a, h, -b}, {a, h, b}, {-a, h, b}});
}

Hull Prism(int sides, float lowerRadius, float upperRadius, float height, float turn) {
  std::vector<Vec3> corners;
  const auto ring = [&](float radius, float y) {
    for (int i = 0; i < sides; ++i) {
      // With 4 sides, half a side turns the corners to 45 degrees, so the sides lie square to the
      // axes.
      const float angle = 2 * Pi * (static_cast<float>(i) + turn) / static_cast<float>(sides);
      corners.push_back({std::sin(angle) * radius, y, std::cos(angle) * radius});
    }
  };
  ring(lowerRadius, 0);
  ring(upperRadius, height);
  return Between(std::move(corners));
}

Hull Extrude(const std::vector<Vec2>& outline, float depth) {
  std::vector<Vec3> corners;
  for (const float z : {-depth / 2, depth / 2}) {
    for (const Vec2 point : outline) corners.push_back({point, z});
  }
  return Between(std::move(corners));
}

}  // namespace engine::baker
