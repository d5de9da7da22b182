/*
 * Finds the first triangle a ray hits by sorting the triangles into a binary tree of bounding
 * boxes. The constructor builds the tree once, reordering triangle numbers while the corners stay
 * in place, and Nearest then walks it without changing it. Box 0 is the root, and each leaf covers
 * a run of triangles_.
 */
#include "engine/baker/ray_tree.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine::baker {

RayTree::RayTree(std::vector<Vec3> corners) : corners_(std::move(corners)), triangles_(corners_.size() / 3) {
  std::iota(triangles_.begin(), triangles_.end(), 0);
  if (!triangles_.empty()) Build(0, static_cast<int>(triangles_.size()));
}

// Three times the centre, which is enough for comparing along an axis.
Vec3 RayTree::Middle(int triangle) const {
  return corners_[triangle * 3] + corners_[triangle * 3 + 1] + corners_[triangle * 3 + 2];
}

int RayTree::Build(int first, int end) {
  Box box{Vec3(1e9f), Vec3(-1e9f), first, end - first, 0};
  for (int i = first; i < end; ++i) {
    for (int k = 0; k < 3; ++k) {
      box.Min = glm::min(box.Min, corners_[triangles_[i] * 3 + k]);
      box.Max = glm::max(box.Max, corners_[triangles_[i] * 3 + k]);
    }
  }
  const int index = static_cast<int>(boxes_.size());
  // Pushed before its children, so that the root gets index 0. The recursion can reallocate
  // boxes_, hence the access by index afterwards.
  boxes_.push_back(box);
  if (box.Count <= 4) return index;

  const Vec3 size = box.Max - box.Min;
  const int axis = size.x > size.y ? (size.x > size.z ? 0 : 2) : (size.y > size.z ? 1 : 2);
  // Halving by count bounds the depth, and with it the stack in Nearest: 10 triangles split into 5
  // and 5, then each 5 into 2 and 3.
  const int half = (first + end) / 2;
  std::nth_element(triangles_.begin() + first, triangles_.begin() + half, triangles_.begin() + end,
                   [&](int a, int b) { return Middle(a)[axis] < Middle(b)[axis]; });
  const int lower = Build(first, half), upper = Build(half, end);
  boxes_[index].First = lower;
  boxes_[index].Second = upper;
  boxes_[index].Count = 0;
  return index;
}

RayTree::Hit RayTree::Nearest(Vec3 from, Vec3 direction, float reach) const {
  Hit nearest{reach, false};
  if (boxes_.empty()) return nearest;
  const Vec3 inverse = 1.f / direction;
  int waiting[64], count = 0;
  waiting[count++] = 0;
  while (count > 0) {
    const Box& box = boxes_[waiting[--count]];
    const Vec3 a = (box.Min - from) * inverse, b = (box.Max - from) * inverse;
    const Vec3 enter = glm::min(a, b), leave = glm::max(a, b);
    // nearest.Distance shrinks with each hit, so boxes that begin beyond the best one are skipped.
    if (std::max({enter.x, enter.y, enter.z, 0.f}) > std::min({leave.x, leave.y, leave.z, nearest.Distance})) continue;
    if (box.Count == 0) {
      waiting[count++] = box.First;
      waiting[count++] = box.Second;
      continue;
    }
    for (int i = box.First; i < box.First + box.Count; ++i) {
      const Vec3* const corner = &corners_[triangles_[i] * 3];
      const Vec3 edge1 = corner[1] - corner[0], edge2 = corner[2] - corner[0], p = glm::cross(direction, edge2);
      const float determinant = glm::dot(edge1, p);
      if (std::abs(determinant) < 1e-9f) continue;
      const Vec3 s = from - corner[0], q = glm::cross(s, edge1);
      const float u = glm::dot(s, p) / determinant, v = glm::dot(direction, q) / determinant;
      if (u < 0 || v < 0 || u + v > 1) continue;
      const float distance = glm::dot(edge2, q) / determinant;
      // The lower limit ignores a surface at the ray's start. A negative determinant means that
      // the ray runs along cross(edge1, edge2), so it comes from behind.
      if (distance > 1e-4f && distance < nearest.Distance) nearest = {distance, determinant < 0};
    }
  }
  return nearest;
}

}  // namespace engine::baker
