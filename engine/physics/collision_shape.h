#pragma once
#include <optional>

#include "engine/physics/box_tree.h"
#include "engine/physics/convex.h"

namespace engine {

class CollisionMesh;

// A collider in world space, as queries use it.
struct CollisionShape {
  Convex Solid;
  const CollisionMesh* Mesh = nullptr;  // replaces the box in Solid by its triangles
  bool Empty = false;  // a mesh without points
  Bounds Box;
  BoxTree::Entry Entry = BoxTree::None;  // None while queries cannot find it
  bool Moves = false;  // the collider belongs to a body or a character
  // Only for moving colliders: the centre at the last search for contacts, and the way since then.
  std::optional<Point> Before;
  Point Way{0};

  bool Overlaps(const Convex& other) const;
  std::optional<Meeting> Meet(const Convex& moving, Point direction, double distance) const;
  Point Nearest(Point to) const;
  bool PushOut(Convex& other) const;  // false when `other` is outside, or too deep inside to tell which way is out

 private:
  template <class F>
  void EachPart(const Bounds& box, F call) const;
};

}  // namespace engine
