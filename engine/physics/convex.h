#pragma once
#include <glm/mat3x3.hpp>
#include <optional>
#include <span>

#include "engine/math/bounds.h"

namespace engine {

// The collision library's casts miss edges by as much as a centimetre, and its distances by a millimetre. These do not:
// the runner brushes past edges all the time. They count in doubles, since a run goes on for tens of kilometres.
using Point = glm::dvec3;

// A convex solid in the world: a core, and all that lies within Radius of it. The core is a box that may be flat, a
// line or a point, or else the hull of some points.
struct Convex {
  Point Centre{0};
  glm::dmat3 Arms{0};  // half its edges as vectors; for a hull, what turns and scales the points
  std::span<const Vec3> Points;  // none for a box
  double Radius = 0;  // metres

  Point FarthestCoreTowards(Point direction) const;
  Bounds Box() const;  // around it
};

struct Gap {
  double Distance;  // between the surfaces in metres; below 0 when they cross, and endlessly so when the cores meet
  Point Normal{0};  // of the second, towards the first
  Point On{0};  // the point of the second that is nearest to the first
};
Gap GapBetween(const Convex& first, const Convex& second);
Point NearestPoint(const Convex& solid, Point to);  // the point itself when it lies inside

// As deep as this, and no deeper, two solids only touch.
inline constexpr double TouchDepth = 1e-4;
bool Overlap(const Convex& first, const Convex& second);
// A flat side cannot tell how deep something reaches into it. One of the two has a thin skin in place of its sides.
Convex WithSkin(Convex solid);

struct Meeting {
  double Distance;  // that the moving one goes until then; 0 only when it overlaps the other from the start
  Point Normal, On;
};
// `direction` has length 1. What is only brushed, no deeper than touching, is not met.
std::optional<Meeting> Sweep(const Convex& moving, Point direction, double distance, const Convex& still);

}  // namespace engine
