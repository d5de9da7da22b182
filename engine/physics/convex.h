#pragma once
#include <glm/mat3x3.hpp>
#include <optional>
#include <span>

#include "engine/math/bounds.h"

namespace engine {

// Distances, overlaps and sweeps between convex solids, exact to well below a millimetre, because the runner brushes
// past edges all the time. In double precision, because runs lead tens of kilometres away from the origin.
using Point = glm::dvec3;

// A convex solid in the world: a core, and all that lies within Radius of it. The core is a box that may be flat, a
// line or a point, or else the hull of some points.
struct Convex {
  Point Centre{0};
  glm::dmat3 Arms{0};  // half its edges as vectors; for a hull, what turns and scales the points
  std::span<const Vec3> Points;  // none for a box
  double Radius = 0;  // metres

  Point FarthestCoreTowards(Point direction) const;  // the core's support point
  Bounds Box() const;  // the box around the solid
};

struct Gap {
  double Distance;  // between the surfaces in metres; below 0 when they overlap, minus infinity when the cores do
  Point Normal{0};  // normal of the second solid's surface, towards the first
  Point On{0};  // the point of the second solid that is nearest to the first
};
Gap GapBetween(const Convex& first, const Convex& second);
Point NearestPoint(const Convex& solid, Point to);  // the point itself when it lies inside

// Solids that overlap by no more than this many metres only touch.
inline constexpr double TouchDepth = 1e-4;
bool Overlap(const Convex& first, const Convex& second);
// GapBetween cannot tell how deep two cores overlap, and so neither for solids without a Radius. This function gives a
// solid a thin rounded skin; the core of a box shrinks by as much as its Radius grows.
Convex WithSkin(Convex solid);

struct Meeting {
  double Distance;  // metres travelled until they meet; 0 only when they overlap at the start
  Point Normal, On;
};
// `direction` has length 1. Solids that only touch on the way do not meet.
std::optional<Meeting> Sweep(const Convex& moving, Point direction, double distance, const Convex& still);

}  // namespace engine
