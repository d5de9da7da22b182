/*
 * Builds plants out of triangles, uneven balls and tapering bodies in the mesh of a Workshop.
 * AddMoss, AddGrass and AddBush work at a given point; the Make methods call them at the origin or
 * build a plant of their own. Chance comes from the workshop's dice, so the order and number of
 * rolls decide what a plant looks like. Detail 0 is the nearest view; higher values cost some
 * plants faces, but the rolls stay the same.
 */
#include "engine/baker/growth.h"

#include <cmath>

namespace engine::baker {
namespace {

// Angle 0 points along +x and a quarter turn along +z.
Vec3 Around(float angle, float radius, float height = 0) {
  return {std::cos(angle) * radius, height, std::sin(angle) * radius};
}

Mat4 Egg(Vec3 at, Vec3 radii) { return Pose(at, NoRotation, radii); }

}  // namespace

// A fan of triangles makes the top, 0.055 above the given point, and near by a sloping rim leads
// down to just below it. With 7 points that is 5 triangles and 7 quads, with 6 points farther away
// 4 triangles and no rim.
void AddMoss(Workshop& shop, Vec3 at, float radius) {
  MeshBuilder& mesh = shop.Mesh;
  const bool onFloor = std::exchange(mesh.OnFloor, false);
  const bool near = shop.Detail == 0;
  const int points = near ? 7 : 6;
  const float turn = shop.Dice.Unit(), stretch = shop.Dice.Between(0.75f, 1.35f);
  float reach[7];
  // All 7 are rolled even where 6 are used, so that the dice stand the same at every detail.
  for (float& r : reach) r = radius * shop.Dice.Between(0.55f, 1.2f);
  const Vec3 colour = shop.Colour("moss", shop.Dice.Between(0.4f, 1)), rim = Brighter(colour, 0.86f);

  const auto point = [&](int i, float part, float height) {
    const Vec3 out =
        Around(2 * Pi * (static_cast<float>(i % points) + turn) / static_cast<float>(points), reach[i % points] * part);
    return at + Vec3(out.x, height, out.z * stretch);
  };
  const auto top = [&](int i) { return Corner{point(i, 0.78f, 0.055f), Up, colour}; };
  const auto edge = [&](int i) {
    return Corner{point(i, 1, -0.005f), glm::normalize(glm::normalize(point(i, 1, 0) - at) + Vec3(0, 0.6f, 0)), rim};
  };
  for (int i = 1; i + 1 < points; ++i) mesh.Triangle(top(0), top(i), top(i + 1));
  for (int i = 0; near && i < points; ++i) mesh.Quad(top(i), top(i + 1), edge(i + 1), edge(i));
  mesh.OnFloor = onFloor;

  // A larger patch gets a smaller one beside it. Its radius is at most half, so the calls come to
  // an end: 0.36 gives 0.126 to 0.18, which is below 0.2. Both rolls are made even if no patch
  // follows.
  const float beside = shop.Dice.Between(0, 2 * Pi), smaller = radius * shop.Dice.Between(0.35f, 0.5f);
  if (radius > 0.2f) AddMoss(shop, at + Around(beside, radius * 1.15f), smaller);
}

void AddGrass(Workshop& shop, Vec3 at, float size) {
  const int blades = shop.Dice.Chance(0.5f) ? 3 : 4;
  const Vec3 low = shop.Colour("growth", 0.3f), high = Brighter(shop.Colour("growth", 1), 1.1f);
  const float width = 0.085f * size;
  for (int i = 0; i < blades; ++i) {
    const Vec3 out = Around(2 * Pi * static_cast<float>(i) / static_cast<float>(blades) + shop.Dice.Unit(), 1),
               side(-out.z, 0, out.x);
    const float height = shop.Dice.Between(0.32f, 0.55f) * size, lean = shop.Dice.Between(0.10f, 0.22f) * size + 0.06f;
    const Vec3 foot = at + out * 0.05f, up = glm::normalize(Up - out * 0.2f);
    const Corner tip{at + out * lean + Up * height, up, high};
    const auto blade = [&](Vec3 a, Vec3 b, Vec3 normal) {
      shop.Mesh.Triangle({foot + a, normal, low}, {foot + b, normal, low}, tip);
    };
    blade(side * -width, side * width, up);
    blade(side * -width, out * width * 1.2f, -out);
    blade(side * width, out * width * 1.2f, out);
  }
}

// The first ball is the large one in the middle, the others stand around it at 0.6 of the size.
// Centres lie at 0.42 of the radius and half heights are 0.8 of it, so each ball dips into the
// ground: at size 1 the middle one spans -0.304 to 0.976 before it is made uneven.
void AddBush(Workshop& shop, Vec3 at, float size, int balls, bool fine) {
  const Vec3 dark = shop.Colour("growth", 0.1f), light = Brighter(shop.Colour("growth", 1), 1.08f);
  const Paint leaves = Leaves(at.y, at.y + size * 0.9f, dark, light);
  for (int i = 0; i < balls; ++i) {
    const float angle = 2 * Pi * static_cast<float>(i) / static_cast<float>(balls) + shop.Dice.Unit();
    const float radius = size * (i ? shop.Dice.Between(0.45f, 0.7f) : 0.8f);
    const int detail = shop.Detail > 0 ? 0 : fine && !i ? 1 : -1;
    shop.Mesh.Ball(Egg(at + Around(angle, i ? size * 0.6f : 0, radius * 0.42f), {radius, radius * 0.8f, radius}),
                   detail, 0.07f, 0.5f, shop.Dice.Next(), leaves);
  }
}

void MossShape::Describe(TypeBuilder<MossShape>& type) { type.Base<Shape>().Field("Radius", &MossShape::Radius); }
void MossShape::Make(Workshop& shop) const { AddMoss(shop, Zero, Radius); }

void GrassShape::Describe(TypeBuilder<GrassShape>& type) { type.Base<Shape>().Field("Size", &GrassShape::Size); }
void GrassShape::Make(Workshop& shop) const { AddGrass(shop, Zero, Size); }

void FlowerShape::Describe(TypeBuilder<FlowerShape>& type) { type.Base<Shape>(); }
void FlowerShape::Make(Workshop& shop) const {
  const Vec3 colour = shop.Colour(Colour), middle(0, 0.13f, 0);
  for (int i = 0; i < 5; ++i) {
    // Petals start 1.257 radians apart and are 0.95 wide, which leaves gaps of about 0.307. Their
    // outer corners lie 0.025 above the middle, so the flower opens like a bowl.
    const float angle = 2 * Pi / 5 * static_cast<float>(i);
    shop.Mesh.Triangle({middle, Up, Brighter(colour, 0.9f)}, {middle + Around(angle, 0.1f, 0.025f), Up, colour},
                       {middle + Around(angle + 0.95f, 0.1f, 0.025f), Up, colour});
  }
}

void BushShape::Describe(TypeBuilder<BushShape>& type) {
  type.Base<Shape>().Field("Size", &BushShape::Size).Field("Balls", &BushShape::Balls).Field("Fine", &BushShape::Fine);
}
void BushShape::Make(Workshop& shop) const { AddBush(shop, Zero, Size, Balls, Fine); }

void TreeShape::Describe(TypeBuilder<TreeShape>& type) {
  type.Base<Shape>()
      .Field("Size", &TreeShape::Size)
      .Field("Flatness", &TreeShape::Flatness)
      .Field("Blossoming", &TreeShape::Blossoming)
      .Field("Fine", &TreeShape::Fine);
}
void TreeShape::Make(Workshop& shop) const {
  Dice& dice = shop.Dice;
  const float leanX = dice.Between(-0.25f, 0.25f), leanZ = dice.Between(-0.15f, 0.15f);
  const Vec3 wood = shop.Colour("wood", 0.5f);
  // The sideways shift grows with the square of the height, so the trunk bends instead of leaning
  // stiffly. At 2.6 it is 0.81 of leanX, close to the 0.85 of the crown, which keeps the foliage
  // over the trunk.
  const auto ring = [&](float height, float radius, float brightness) {
    return Ring{Vec3(leanX * height * height * 0.12f, height, leanZ * height * height * 0.1f) * Size,
                {radius * Size, 0, 0},
                {0, 0, radius * Size},
                Brighter(wood, brightness)};
  };
  // Starts 0.3 below the ground and ends inside the foliage, whose middle ball reaches down to 2.9
  // - 0.975 = 1.925 at size 1 and the default flatness.
  shop.Mesh.Body({ring(-0.3f, 0.52f, 0.85f), ring(0.25f, 0.32f, 1), ring(1.3f, 0.22f, 1), ring(2.6f, 0.17f, 1.1f)}, 5,
                 0.5f, false, false);

  const Vec3 crown = Vec3(leanX * 0.85f, 2.9f, leanZ * 0.7f) * Size;
  const char* const colours = Blossoming ? "blossom" : "growth";
  const Paint leaves = Leaves(crown.y - 0.9f * Size, crown.y + 1.5f * Size, shop.Colour(colours, 0),
                              Brighter(shop.Colour(colours, 1), Blossoming ? 1 : 1.12f));
  const auto ball = [&](Vec3 at, float radius, float height, bool large) {
    const int detail = shop.Detail > 1 || (shop.Detail == 1 && !large) ? 0 : large && Fine && shop.Detail == 0 ? 1 : -1;
    shop.Mesh.Ball(Egg(crown + at * Size, Vec3(radius, height, radius) * Size), detail, 0.08f, 0.5f, dice.Next(),
                   leaves);
  };
  ball(Zero, 1.25f, 1.25f * Flatness, true);
  const float turn = dice.Between(0, 2 * Pi);
  for (int i = 0; i < 4; ++i) {
    const float distance = dice.Between(0.85f, 1.1f), height = dice.Between(-0.5f, 0.1f),
                radius = dice.Between(0.6f, 0.85f);
    ball(Around(turn + Pi / 2 * static_cast<float>(i), distance, height), radius, radius * Flatness, false);
  }
  const float x = dice.Between(-0.3f, 0.3f), z = dice.Between(-0.3f, 0.3f);
  // The height follows the flatness, so that the top ball keeps its overlap with the middle one:
  // 0.78 puts it at 0.85, 0.39 at 0.425.
  ball({x, 0.85f * Flatness / 0.78f, z}, 0.75f, 0.6f * Flatness, true);
}

void IvyShape::Describe(TypeBuilder<IvyShape>& type) {
  type.Base<Shape>().Field("Radius", &IvyShape::Radius).Field("Height", &IvyShape::Height);
}
void IvyShape::Make(Workshop& shop) const {
  const Paint leaves = Leaves(-0.3f, Height, shop.Colour("growth", 0.1f), shop.Colour("growth", 1));
  for (int heap = 0; heap < 3; ++heap) {
    // The sines of these angles are negative, which puts the middle of each heap on the -z side.
    // Heaps start at 0, half and the full height, with largest sizes of 0.34, 0.27 and 0.20.
    const float angle = shop.Dice.Between(-2.7f, -0.5f), largest = 0.34f - 0.07f * static_cast<float>(heap);
    for (int i = 0; i < 3; ++i) {
      const float size = largest * shop.Dice.Between(0.7f, 1.1f), at = angle + shop.Dice.Between(-0.45f, 0.45f);
      const float height = static_cast<float>(heap) * Height * 0.5f + static_cast<float>(i) * size * 0.8f;
      shop.Mesh.Ball(Egg(Around(at, Radius, height), Vec3(size)), 0, 0.12f, 0.4f, shop.Dice.Next(), leaves);
    }
  }
}

void VineShape::Describe(TypeBuilder<VineShape>& type) {
  type.Base<Shape>().Field("Shortest", &VineShape::Shortest).Field("Longest", &VineShape::Longest);
}
void VineShape::Make(Workshop& shop) const {
  const float length = shop.Dice.Between(Shortest, Longest);
  // Along runs from 0 at the top to 1 at the tip. The top lies 0.1 above the origin, so a length
  // of 1.7 ends at -1.6.
  const auto ring = [&](float along, float width) {
    return Ring{
        {0, 0.1f - length * along, 0}, {width, 0, 0}, {0, 0, width}, shop.Colour("growth", 0.2f + 0.7f * along)};
  };
  shop.Mesh.Body({ring(0, 0.17f), ring(1 / 3.f, 0.20f), ring(2 / 3.f, 0.14f), ring(1, 0.02f)}, 5, 0.4f, false, false);
}

}  // namespace engine::baker
