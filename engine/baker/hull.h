#pragma once
#include <vector>

#include "engine/math/vector.h"

namespace engine::baker {

class Dice;

// A convex solid: its corners, and its faces as lists of corners around each.
struct Hull {
  enum Hiding : char { Seen, Open, Bare };  // Open: neither the face nor its bevels are made. Bare: only the bevels

  std::vector<Vec3> Corners;
  std::vector<std::vector<int>> Faces;
  std::vector<Hiding> Hidden;

  Hull& Hide(int face, Hiding how = Open);
  Hull& Shake(Dice& dice, float most);  // moves each corner by up to so many metres
};

// Box and Prism stand on the middle of their lower face. Faces: 0 is the lower, 1 the upper one, then the sides (of a
// box: -z, +x, +z, -x).
Hull Box(Vec3 size, float taper = 1);  // taper: size of the upper face as a share of the lower
Hull Prism(int sides, float lowerRadius, float upperRadius, float height, float turn = 0.5f);  // turn: in sides
// A convex outline in x and y, extruded along z from its middle. Faces: 0 in front (-z), 1 behind, the sides in order.
Hull Extrude(const std::vector<Vec2>& outline, float depth);

}  // namespace engine::baker
