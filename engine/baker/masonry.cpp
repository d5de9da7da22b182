/*
 * Builds the stonework of a road and of what stands beside it: slabs with holes between them,
 * walls, columns and arches. Slabs and blocks are Hulls, which go into the workshop's mesh with a
 * pose, a bevel and a paint, many with their unseen faces hidden first; column shafts are stacks
 * of rings. Paving runs along z from 0 to Length in strips side by side along x, each broken where
 * its holes are. Some parts are built at the origin and then moved together by Place, from a
 * remembered first corner on.
 */
#include "engine/baker/masonry.h"

#include <algorithm>
#include <cmath>

#include "engine/baker/growth.h"

namespace engine::baker {
namespace {

constexpr float Seam = 0.03f;  // metres on each side of a slab
constexpr float Thin = 0.16f;  // metres: thickness of a slab

Mat4 Standing(float x, float y, float z, Vec3 turn = Zero) { return Pose({x, y, z}, Euler(turn)); }

Vec3 Stone(Workshop& shop, float low, float high) { return shop.Colour(Tone("stone", low, high)); }
Paint Mossy(Workshop& shop, float low, float high, float chance) {
  const Vec3 side = Stone(shop, low, high), moss = shop.Colour("moss", shop.Dice.Between(0.5f, 1));
  return shop.Dice.Chance(chance) ? Capped(side, moss) : Paint(side);
}

// The margin widens a hole at both ends: one from 4 to 6 with 0.2 counts between 3.8 and 6.2. The
// strip of the hole plays no part.
bool InHole(const std::vector<Hole>& holes, float z, float margin) {
  return std::any_of(holes.begin(), holes.end(),
                     [&](const Hole& h) { return z > h.From - margin && z < h.To + margin; });
}

// A slab that has lost one corner.
Hull Chipped(Dice& dice, float width, float height, float length) {
  // The two signs pick which of the four corners goes. The outline stays convex while the width is
  // above x and the length above z, which are at most 0.5 and 0.45.
  const float a = width / 2, b = length / 2, x = dice.Between(0.18f, 0.5f), z = dice.Between(0.18f, 0.45f);
  const float sideX = dice.Chance(0.5f) ? 1.f : -1.f, sideZ = dice.Chance(0.5f) ? 1.f : -1.f;
  Hull hull = Extrude({{-a * sideX, -b * sideZ},
                       {a * sideX, -b * sideZ},
                       {a * sideX, (b - z) * sideZ},
                       {(a - x) * sideX, b * sideZ},
                       {-a * sideX, b * sideZ}},
                      height);
  // Thickness becomes y from 0 to height, so face 0 is the underside as in a Box, and Slab can
  // hide it in both.
  for (Vec3& corner : hull.Corners) corner = {corner.x, corner.z + height / 2, corner.y};  // laid flat
  return hull;
}

}  // namespace

void Hole::Describe(TypeBuilder<Hole>& type) {
  type.Field("Strip", &Hole::Strip).Field("From", &Hole::From).Field("To", &Hole::To);
}

// ---- the floor ----

void PavingShape::Describe(TypeBuilder<PavingShape>& type) {
  type.Base<Shape>()
      .Field("Strips", &PavingShape::Strips)
      .Field("Width", &PavingShape::Width)
      .Field("Length", &PavingShape::Length)
      .Field("Holes", &PavingShape::Holes)
      .Field("Moss", &PavingShape::Moss)
      .Field("Apron", &PavingShape::Apron)
      .Field("Calm", &PavingShape::Calm);
}

void PavingShape::Make(Workshop& shop) const {
  for (int strip = 0; strip < Strips; ++strip) {
    const OwnDice aside(shop);
    Strip(shop, strip);
    Bed(shop, strip);
  }
  for (const Hole& hole : Holes) {
    const OwnDice aside(shop);
    Edge(shop, hole);
  }
}

// Walks along the strip row by row. A start inside a hole, or at most 0.3 ahead of it, jumps to
// the hole's end; otherwise the nearest hole ahead, or the end of the road, limits the row.
void PavingShape::Strip(Workshop& shop, int strip) const {
  Dice& dice = shop.Dice;
  for (float z = 0; z < Length - 0.01f;) {
    float length = dice.Between(1, 2), next = Length;
    bool afterHole = false;
    for (const Hole& hole : Holes) {
      if (hole.Strip != strip) continue;
      if (z >= hole.From - 0.3f && z < hole.To) z = hole.To;
      if (z < hole.From) next = std::min(next, hole.From);
      afterHole |= std::abs(z - hole.To) < 0.01f;
    }
    // No rest shorter than 0.7 is left over: from 3 with a hole at 5, a length of 1.5 would end at
    // 4.5, past 4.3, so the slab is stretched to 2.
    if (z + length > next - 0.7f) length = next - z;
    const float cut = dice.Chance(0.6f) ? dice.Between(0.35f, 0.65f) * Width : Width;
    Slab(shop, strip, Left(strip), cut, z, length, afterHole);
    if (cut < Width) Slab(shop, strip, Left(strip) + cut, Width - cut, z, length, afterHole);
    z += length;
  }
}

void PavingShape::Slab(Workshop& shop, int strip, float x, float width, float z, float length, bool edge) const {
  const OwnDice aside(shop);
  Dice& dice = shop.Dice;
  const Vec3 middle(x + width / 2, 0, z + length / 2);
  const float seam = shop.Detail < 2 ? Seam : Seam * 1.6f;
  Paint paint(Middle(strip) ? Stone(shop, 0.42f, 1) : Stone(shop, 0.18f, 0.86f));

  const Vec3 moss = shop.Colour("moss", dice.Between(0.3f, 0.9f));  // on the bevels of one side
  const int axis = dice.Chance(0.5f) ? 0 : 2;
  const float side = dice.Chance(0.5f) ? 1.f : -1.f, size = axis == 0 ? width : length;
  if (dice.Chance((Middle(strip) ? 0.22f : 0.5f) * Moss)) {
    // Moss goes where a point lies more than 0.38 of the slab's size from its middle on the chosen
    // side, so on the outermost 12 percent; elsewhere the result is negative, which no colour is.
    paint.EdgeMix = [=](Vec3 point) { return (point[axis] - middle[axis]) * side / size > 0.38f ? moss : Vec3(-1); };
  }

  const float height = edge ? 0.45f : Thin + dice.Between(-0.012f, 0.012f);
  const Vec3 tilt(dice.Between(-0.25f, 0.25f), 0, dice.Between(-0.25f, 0.25f));
  Hull hull = Box({width - seam * 2, height, length - seam * 2});
  const bool chipped = dice.Chance(0.3f);
  // Made even when it is not used, because it rolls the dice: otherwise the later rolls for this
  // slab would differ with the detail.
  const Hull broken = Chipped(dice, width - seam * 2, height, length - seam * 2);
  if (chipped && shop.Detail == 0 && !edge) hull = broken;

  shop.Mesh.OnFloor = true;
  hull.Hide(0);
  if (!edge) {  // the sides in the seams are never seen; farther away two bevels are enough
    // In a box the odd faces look along x and the even ones along z, so farther away the bevels at
    // the two ends remain.
    for (int face = 2; face < static_cast<int>(hull.Faces.size()); ++face) {
      hull.Hide(face, shop.Detail > 0 && face % 2 ? Hull::Open : Hull::Bare);
    }
  }
  // Before the tilt, the top of an edge slab lies at exactly 0 and that of the others up to 0.012
  // above or below, since their thickness varies but not their foot.
  shop.Mesh.Solid(hull, Pose(middle - Vec3(0, edge ? 0.45f : Thin, 0), Euler(edge ? Zero : tilt)), shop.Bevel(0.06f),
                  paint);
  shop.Mesh.OnFloor = false;

  const float place = dice.Chance(0.5f) ? 0.48f : -0.48f, at = dice.Chance(0.5f) ? 0 : length;
  const float radius = dice.Between(0.14f, Middle(strip) ? 0.22f : 0.36f);
  if (dice.Chance((Middle(strip) ? 0.08f : 0.26f) * Moss) && shop.Detail == 0) {
    AddMoss(shop, {middle.x + width * place, -0.02f, z + at}, radius);
  }
}

// The earth that shows in the seams between the slabs.
void PavingShape::Bed(Workshop& shop, int strip) const {
  const Vec3 colour = glm::mix(Brighter(shop.Colour("stone", 0), 0.62f), Brighter(shop.Colour("moss", 0), 0.8f), 0.45f);
  const float left = Left(strip) - (strip == 0 ? Apron : 0),
              right = Left(strip + 1) + (strip == Strips - 1 ? Apron : 0);
  const auto lay = [&](float from, float to) {
    if (to <= from) return;
    const auto corner = [&](float x, float z) { return Corner{{x, -0.07f, z}, Up, colour}; };
    shop.Mesh.OnFloor = true;
    for (; from < to; from += 6) {
      const float end = std::min(from + 6, to);
      shop.Mesh.Quad(corner(left, from), corner(right, from), corner(right, end), corner(left, end));
    }
    shop.Mesh.OnFloor = false;
  };
  float z = 0;
  // Holes of a strip have to come in ascending order, since z moves to the end of whichever came
  // last. A hole that starts at 0 has nothing laid ahead of it.
  for (const Hole& hole : Holes) {
    if (hole.Strip != strip) continue;
    lay(z, hole.From);
    z = hole.To;
  }
  lay(z, Length);
}

// The broken masonry around a hole: ahead of it, and under the strips beside it.
void PavingShape::Edge(Workshop& shop, const Hole& hole) const {
  Dice& dice = shop.Dice;
  const float left = Left(hole.Strip), length = hole.To - hole.From;
  Courses(shop, Width, 0.43f, shop.Bevel(0.07f), Standing(left, 0, hole.To + 0.12f));
  if (hole.Strip > 0) Courses(shop, length, 0.08f, 0, Standing(left, 0, hole.From, {0, -90, 0}));
  // Turned the other way than the left one, so its x runs back towards the start of the road; that
  // is why it begins at the hole's end.
  if (hole.Strip < Strips - 1) Courses(shop, length, 0.08f, 0, Standing(left + Width, 0, hole.To, {0, 90, 0}));
  for (int i = 0; i < 3; ++i) {
    const float x = left + dice.Between(0.1f, Width - 0.1f);
    AddMoss(shop, {x, -0.01f, i ? hole.To + 0.1f : hole.From - 0.1f}, dice.Between(0.2f, 0.34f));
  }
}

// Masonry along x, visible from -z, from `depth` metres under the road down into the mist. Low courses are higher and
// plainer.
void PavingShape::Courses(Workshop& shop, float length, float depth, float bevel, const Mat4& place) {
  constexpr float Deepest = 5;
  Dice& dice = shop.Dice;
  const std::size_t first = shop.Mesh.Corners.size();
  const bool whole = shop.Detail > 0 && bevel <= 0;  // from far away single stones do not show
  shop.Mesh.Solid(Box({length, Deepest - depth, 0.1f}), Standing(length / 2, -Deepest, whole ? 0 : 0.9f), 0,
                  Brighter(shop.Colour("stone", 0), whole ? 0.9f : 0.55f));
  // From 0.43 the next courses start at 0.99, 1.55 and 2.11; there they turn plain and each is 1.2
  // times as high as the last, 0.672, then 0.806, until 5 is passed.
  for (float height = 0.56f; depth < Deepest && !whole; depth += height) {
    const bool plain = depth > 2;
    if (plain) height *= 1.2f;
    for (float x = 0; x < length - 0.1f;) {
      // A rest under three heights becomes one stone. With a height of 0.56, other stones are 0.78
      // to 1.29 wide and a rest below 1.68 is closed in one, so no sliver remains.
      const float rest = length - x, width = rest < height * 3 ? rest : dice.Between(1.4f, 2.3f) * height;
      Hull hull = Box({width - 0.04f, height - 0.01f, 1});
      hull.Hide(0).Hide(4);
      if (plain || bevel <= 0) hull.Hide(1).Hide(3).Hide(5);  // only the front is visible
      shop.Mesh.Solid(hull, Standing(x + width / 2, -depth - height, 0.5f - dice.Between(0, 0.1f)), plain ? 0 : bevel,
                      Capped(Stone(shop, 0.2f, 0.6f), shop.Colour("moss", 0.6f)));
      x += width;
    }
  }
  shop.Mesh.Place(first, place);
}

// ---- walls and columns beside the road ----

void WallShape::Describe(TypeBuilder<WallShape>& type) {
  type.Base<Shape>().Field("Length", &WallShape::Length).Field("Holes", &WallShape::Holes);
}

void WallShape::Make(Workshop& shop) const {
  Dice& dice = shop.Dice;
  for (float z = 0; z < Length - 0.01f;) {
    float length = dice.Between(0.95f, 1.9f);
    if (z + length > Length - 0.6f) length = Length - z;
    const OwnDice aside(shop);
    const float middle = z + length / 2;
    z += length;
    if (InHole(Holes, middle, 0.2f)) continue;

    Hull footing = Box({1.15f, 0.5f, length});  // no gap, since its ends have no faces
    footing.Hide(0).Hide(2).Hide(4);
    shop.Mesh.Solid(footing, Standing(0, -0.36f, middle), 0, Stone(shop, 0.15f, 0.6f));
    // Eight in ten get a stone, 12 percent a bush and the remaining 8 percent only the footing.
    // The footing ends at 0.14 and the stone starts at 0.12, so its missing underside is sunk into
    // it.
    if (dice.Chance(0.8f)) {
      Hull stone = Box({0.8f, dice.Between(0.42f, 0.66f), length - 0.07f}, 0.95f);
      stone.Shake(dice, 0.02f).Hide(0);
      shop.Mesh.Solid(stone, Standing(0.08f, 0.12f, middle, {0, dice.Between(-3, 3), 0}), shop.Bevel(0.08f),
                      Mossy(shop, 0.35f, 0.95f, 0.42f));
    } else if (dice.Chance(0.6f)) {
      AddBush(shop, {0.15f, 0.1f, middle}, dice.Between(0.5f, 0.75f), 3);
    }
    if (shop.Detail > 0) continue;
    if (dice.Chance(0.5f)) AddMoss(shop, {-0.6f, 0, middle + dice.Between(-0.5f, 0.5f)}, dice.Between(0.22f, 0.5f));
    if (dice.Chance(0.35f)) AddGrass(shop, {-0.7f, 0, middle + dice.Between(-0.5f, 0.5f)}, dice.Between(0.7f, 1));
  }
}

void ColumnShape::Describe(TypeBuilder<ColumnShape>& type) {
  type.Base<Shape>()
      .Field("Height", &ColumnShape::Height)
      .Field("Size", &ColumnShape::Size)
      .Field("Broken", &ColumnShape::Broken)
      .Field("Crown", &ColumnShape::Crown);
}

void ColumnShape::Make(Workshop& shop) const {
  constexpr int Sides = 8;
  Dice& dice = shop.Dice;
  const float bevel = shop.Bevel(0.07f);
  Hull plinth = Box(Vec3(1.3f, 0.5f, 1.3f) * Size, 0.94f);
  plinth.Hide(0);
  shop.Mesh.Solid(plinth, Standing(0, 0, 0, {0, dice.Between(-3, 3), 0}), bevel, Stone(shop, 0.3f, 0.7f));

  std::vector<Ring> shaft;
  // The radius is scaled here, the height is not, so callers multiply it by Size where it should
  // grow along.
  const auto ring = [&](std::vector<Ring>& rings, float height, float radius, Vec3 colour, Vec3 shift = Zero) {
    rings.push_back({shift + Vec3(0, height, 0), {radius * Size, 0, 0}, {0, 0, radius * Size}, colour});
  };
  const Vec3 foot = Stone(shop, 0.6f, 0.9f);
  ring(shaft, 0.5f * Size, 0.56f, foot);
  ring(shaft, 0.66f * Size, 0.54f, foot);
  float y = 0.7f * Size;
  while (y < Height - 0.2f) {  // drums with a groove between them
    // The last drum takes what is left, but at least 0.3: at 2.75 of 3 it ends at 3.05. With 0.2
    // or less left no further drum is begun.
    const float drum = std::max(std::min(dice.Between(0.85f, 1.3f) * Size, Height - y), 0.3f);
    const Vec3 colour = Stone(shop, 0.45f, 0.95f), shift(dice.Between(-0.02f, 0.02f), 0, dice.Between(-0.02f, 0.02f));
    if (shop.Detail == 0) ring(shaft, y, 0.40f, Brighter(colour, 0.7f), shift);
    ring(shaft, y + 0.05f, 0.455f, colour, shift);
    ring(shaft, y + drum - 0.05f, 0.44f, colour, shift);
    y += drum;
  }
  if (Broken) {  // a slanting break, lighter than the weathered sides
    const float angle = dice.Between(0, 2 * Pi);
    Ring& end = shaft.back();
    end.AxisX.y = 0.2f * std::sin(angle);
    end.AxisZ.y = 0.2f * std::cos(angle);
    // A ring has one colour, so the fresh break is a body of its own, 1 mm high, reaching up to
    // the shaft's end. Capital and Crown are left out.
    Ring cut = end;
    cut.Colour = Brighter(shop.Colour("stone", 1), 1.04f);
    Ring below = cut;
    below.Centre.y -= 0.001f;
    shop.Mesh.Body(shaft, Sides, 0.55f, false, false);
    shop.Mesh.Body({below, cut}, Sides, 0, false, true);
    return;
  }
  if (shop.Detail == 0) ring(shaft, y - 0.04f, 0.38f, shaft.back().Colour);  // no gap below the capital
  shop.Mesh.Body(shaft, Sides, 0.55f, false, false);
  const Vec3 colour = Stone(shop, 0.5f, 0.9f);
  std::vector<Ring> capital;
  ring(capital, y - 0.07f, 0.42f, Brighter(colour, 0.75f));
  ring(capital, y + 0.06f, 0.50f, colour);
  ring(capital, y + 0.3f, 0.66f, colour);
  shop.Mesh.Body(capital, Sides, 0.55f, false, false);
  shop.Mesh.Solid(Box(Vec3(1.42f, 0.36f, 1.42f) * Size), Standing(0, y + 0.28f * Size, 0, {0, dice.Between(-4, 4), 0}),
                  bevel, Mossy(shop, 0.6f, 1, 1));
  // Parts of the crown are built at the origin and then lifted onto the slab, whose top is at 0.28
  // + 0.36 = 0.64 sizes above y. Empty entries are skipped.
  const std::size_t first = shop.Mesh.Corners.size();
  for (const auto& part : Crown) {
    if (part) part->Add(shop);
  }
  shop.Mesh.Place(first, Standing(0, y + 0.64f * Size, 0));
}

void ArchShape::Describe(TypeBuilder<ArchShape>& type) {
  type.Base<Shape>()
      .Field("Inner", &ArchShape::Inner)
      .Field("Thickness", &ArchShape::Thickness)
      .Field("Depth", &ArchShape::Depth)
      .Field("Rise", &ArchShape::Rise)
      .Field("Stones", &ArchShape::Stones)
      .Field("Keystone", &ArchShape::Keystone)
      .Field("Bevel", &ArchShape::Bevel);
}

void ArchShape::Make(Workshop& shop) const {
  for (int i = 0; i < Stones; ++i) {
    // Centred on the top only with an odd number: of 7 stones, number 3 spans 3/7 to 4/7 of the
    // half circle.
    const bool key = Keystone && i == Stones / 2;
    const float uneven = shop.Dice.Between(-0.07f, 0.09f) * Thickness;
    // The keystone reaches 0.15 of the thickness further in and 0.2 further out; the others vary
    // on the outside only, so the opening beside it stays even.
    const float inner = Inner - (key ? 0.15f * Thickness : 0),
                outer = Inner + Thickness + (key ? 0.2f * Thickness : uneven);
    const float from = Pi * static_cast<float>(i) / static_cast<float>(Stones),
                to = from + Pi / static_cast<float>(Stones);
    const auto point = [&](float radius, float angle) {
      return Vec2(std::cos(angle) * radius, std::sin(angle) * radius * Rise);
    };
    Paint paint(key ? shop.Colour("stone", 1) : Stone(shop, 0.35f, 0.95f));
    if (shop.Detail == 0 && Bevel > 0) paint.Ring = 0.28f;
    shop.Mesh.Solid(Extrude({point(inner, from), point(outer, from), point(outer, to), point(inner, to)},
                            key ? Depth * 1.19f : Depth),
                    Mat4(1), Bevel, paint);
  }
}

}  // namespace engine::baker
