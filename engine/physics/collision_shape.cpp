/*
 * Answers queries about one collider by splitting it into convex parts and combining the results
 * for each. EachPart yields the solid itself or, for a mesh, the triangles near a given box. Meet
 * and Nearest also read Box, so it has to be set before them.
 */
#include "engine/physics/collision_shape.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include "engine/physics/collision_mesh.h"

namespace engine {

template <class F>
void CollisionShape::EachPart(const Bounds& box, F call) const {
  if (Empty) return;
  if (!Mesh) return call(Solid);
  if (glm::determinant(Solid.Arms) == 0) return;  // scaled to nothing
  const glm::dmat3 toMesh = glm::inverse(Solid.Arms);
  // Absolute values give the extents of a box around the turned one: extents 1 and 1, turned by 45
  // degrees, become 1.41 each.
  const glm::dmat3 sizes(glm::abs(toMesh[0]), glm::abs(toMesh[1]), glm::abs(toMesh[2]));
  const Bounds inMesh{Vec3(toMesh * (Point(box.Centre) - Solid.Centre)), Vec3(sizes * Point(box.Extents))};
  // The list belongs to the mesh's tree, so the callback must not search the same mesh.
  for (void* triangle : Mesh->TrianglesIn(inMesh)) {
    Convex part = Solid;
    part.Points = static_cast<const CollisionMesh::Triangle*>(triangle)->Corners;
    call(part);
  }
}

bool CollisionShape::Overlaps(const Convex& other) const {
  bool overlaps = false;
  EachPart(other.Box(), [&](const Convex& part) { overlaps = overlaps || Overlap(other, part); });
  return overlaps;
}

std::optional<Meeting> CollisionShape::Meet(const Convex& moving, Point direction, double distance) const {
  const Bounds start = moving.Box();
  // After this distance the moving box has passed Box entirely. Cutting the way there keeps the
  // searched area small on long casts.
  const double past = glm::length(Box.Centre - start.Centre) + glm::length(Box.Extents) + glm::length(start.Extents);
  Bounds way = start;
  way.Encapsulate({start.Centre + Vec3(direction * std::min(distance, past)), start.Extents});
  std::optional<Meeting> first;
  EachPart(way, [&](const Convex& part) {
    const auto meeting = Sweep(moving, direction, distance, part);
    if (meeting && (!first || meeting->Distance < first->Distance)) first = meeting;
  });
  return first;
}

bool CollisionShape::PushOut(Convex& other) const {
  bool pushed = false;
  EachPart(other.Box(), [&](const Convex& part) {
    const Gap gap = GapBetween(other, part);
    // Minus infinity would pass the first test, but gives no usable way out.
    if (gap.Distance >= 0 || std::isinf(gap.Distance)) return;
    // The distance is negative here, so this moves along the normal. Later parts are tested
    // against the new centre.
    other.Centre -= gap.Normal * gap.Distance;
    pushed = true;
  });
  return pushed;
}

Point CollisionShape::Nearest(Point to) const {
  // Remains the answer when there is no part to measure.
  Point nearest = Solid.Centre;
  double least = INFINITY;
  EachPart(Box, [&](const Convex& part) {
    const Point on = NearestPoint(part, to);
    if (const double distance = glm::distance(on, to); distance < least) {
      least = distance;
      nearest = on;
    }
  });
  return nearest;
}

}  // namespace engine
