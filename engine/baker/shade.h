#pragma once
#include <cstdint>
#include <vector>

#include "engine/baker/mesh_builder.h"
#include "engine/baker/ray_tree.h"
#include "engine/math/rect.h"
#include "engine/rendering/picture.h"

namespace engine::baker {

struct ShadeSettings {
  float Reach = 1.6f;  // metres: what stands farther away gives no corner shade
  float Strength = 0.95f;  // of the corner shade
  int Rays = 48;  // for each corner
  float Lift = 0.05f;  // metres above the face at which rays start
  bool Sun = true;  // false for what turns and moves
};

// Sets Shade, Sun and Buried of every corner.
void BakeShade(MeshBuilder& mesh, const RayTree& around, const ShadeSettings& settings);

// Of a figure, only what lies under parts that move with it is buried for good: a raised arm uncovers the coat.
void FindBuriedByJoint(MeshBuilder& mesh, const ShadeSettings& settings);

enum class SeenFrom : std::uint8_t {
  Road,  // by somebody who comes along +z; what only others see is marked as aside
  Around,  // from all sides, though not from below
  Inside,  // from anywhere: only what is buried goes
};
// Drops the triangles that nobody can face, and the buried ones. `roadMiddle` is where the road's is, along x.
// `hidesItself`: it stands close to the road, and what its own parts hide from there is marked as aside, too.
void RemoveUnseen(MeshBuilder& mesh, SeenFrom from, float roadMiddle, bool hidesItself);

// The shade that lies on the flat of the ground, in four channels for the four headings; 0 is none. `area` is in x and
// z. `standing` throws it. Where `floor` has a hole there is none; null: it lies on somebody else's floor.
Picture BakeShadowSheet(const RayTree& standing, const RayTree* floor, Rect area, float texel);

}  // namespace engine::baker
