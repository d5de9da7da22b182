#pragma once
#include <cstdint>
#include <vector>

#include "engine/baker/mesh_builder.h"
#include "engine/baker/ray_tree.h"
#include "engine/math/rect.h"
#include "engine/rendering/picture.h"

namespace engine::baker {

struct ShadeSettings {
  float Reach = 1.6f;  // metres: farther surfaces do not darken a corner
  float Strength = 0.95f;  // how much corners are darkened, 0 to 1
  int Rays = 48;  // number of rays for each corner
  float Lift = 0.05f;  // metres above the face at which rays start
  bool Sun = true;  // false for models that turn or move
};

// Sets Shade, Sun and Buried of every corner.
void BakeShade(MeshBuilder& mesh, const RayTree& around, const ShadeSettings& settings);

// In a figure, only surfaces under parts of the same joint stay hidden for good: a raised arm uncovers the coat.
void FindBuriedByJoint(MeshBuilder& mesh, const ShadeSettings& settings);

enum class SeenFrom : std::uint8_t {
  Road,  // seen by a runner who comes along +z; surfaces that show only from elsewhere are marked as Aside
  Around,  // seen from all sides, though not from below
  Inside,  // seen from anywhere: removes only buried surfaces
};
// Removes the triangles that are never visible. `roadMiddle` is the x of the road's middle. `hidesItself`: for models
// close to the road, whose surfaces that its own parts hide from there are also marked as Aside.
void RemoveUnseen(MeshBuilder& mesh, SeenFrom from, float roadMiddle, bool hidesItself);

// The shade on flat ground, in four channels for the four headings; 0 is none. `area` is in x and z, `texel` in metres.
// `standing` casts the shade. Holes in `floor` get none; null: the floor belongs to another model.
Picture BakeShadowSheet(const RayTree& standing, const RayTree* floor, Rect area, float texel);

}  // namespace engine::baker
