#pragma once
#include <optional>

#include "engine/physics/box_tree.h"
#include "engine/physics/convex.h"

namespace engine {

class CollisionMesh;

// A collider as queries see it: in the world.
struct CollisionShape {
  Convex Solid;
  const CollisionMesh* Mesh = nullptr;  // then its triangles, each placed as Solid is
  bool Empty = false;  // a mesh without points
  Bounds Box;
  BoxTree::Entry Entry = BoxTree::None;  // while it can be found
  bool Moves = false;  // it belongs to a body or a character
  // Only for what moves, and kept by the looks for contacts: where its centre was at the last one, and its way since.
  std::optional<Point> Before;
  Point Way{0};

  bool Overlaps(const Convex& other) const;
  std::optional<Meeting> Meet(const Convex& moving, Point direction, double distance) const;
  Point Nearest(Point to) const;
  bool PushOut(Convex& other) const;  // false when it is not inside, or so deep that no way out can be told

 private:
  template <class F>
  void EachPart(const Bounds& box, F call) const;
};

}  // namespace engine
