/*
 * Builds the geometry of the basic kinds of shape. Each Make turns its fields into a hull, a ball,
 * a limb or a row of rings around the origin and hands that to shop.Mesh; Shape::Add, which calls
 * it, does the placing. Colours come from the shop's dice, so the order in which they are asked
 * for affects the result. Shapes with too few points complain and add nothing.
 */
#include "engine/baker/solids.h"

#include <algorithm>
#include <cmath>

namespace engine::baker {

void BoxShape::Describe(TypeBuilder<BoxShape>& type) {
  type.Base<Shape>().Field("Size", &BoxShape::Size).Field("Taper", &BoxShape::Taper).Field("Bevel", &BoxShape::Bevel);
}
void BoxShape::Make(Workshop& shop) const {
  shop.Mesh.Solid(Box(Size, Taper), Mat4(1), shop.Bevel(Bevel), PaintFor(shop));
}

void PrismShape::Describe(TypeBuilder<PrismShape>& type) {
  type.Base<Shape>()
      .Field("Sides", &PrismShape::Sides)
      .Field("Radius", &PrismShape::Radius)
      .Field("TopRadius", &PrismShape::TopRadius)
      .Field("Height", &PrismShape::Height)
      .Field("Bevel", &PrismShape::Bevel);
}
void PrismShape::Make(Workshop& shop) const {
  // Only values below 0 mean "as below"; a TopRadius of 0 is passed on as it is.
  const Hull hull = Prism(Sides, Radius, TopRadius < 0 ? Radius : TopRadius, Height);
  shop.Mesh.Solid(hull, Mat4(1), shop.Bevel(Bevel), PaintFor(shop));
}

void PlateShape::Describe(TypeBuilder<PlateShape>& type) {
  type.Base<Shape>()
      .Field("Outline", &PlateShape::Outline)
      .Field("Depth", &PlateShape::Depth)
      .Field("Bevel", &PlateShape::Bevel)
      .Field("Thin", &PlateShape::Thin);
}
void PlateShape::Make(Workshop& shop) const {
  if (Outline.size() < 3) return shop.Complain("a Plate needs an Outline of at least three points");
  Hull plate = Extrude(Outline, Depth);
  // Hides the rim, faces 2 and up. This relies on Extrude putting the two flat sides first, as
  // faces 0 and 1.
  for (int side = 2; Thin && side < static_cast<int>(plate.Faces.size()); ++side) plate.Hide(side);
  shop.Mesh.Solid(plate, Mat4(1), Thin ? 0 : shop.Bevel(Bevel), PaintFor(shop));
}

void BallShape::Describe(TypeBuilder<BallShape>& type) {
  type.Base<Shape>()
      .Field("Size", &BallShape::Size)
      .Field("Faces", &BallShape::Faces)
      .Field("Rough", &BallShape::Rough)
      .Field("Soft", &BallShape::Soft)
      .Field("Crown", &BallShape::Crown);
}
void BallShape::Make(Workshop& shop) const {
  const float across = std::max({Size.x, Size.y, Size.z});
  // At detail 2 a ball 0.8 m across is below 0.5 * 2 and gets 20 faces; at detail 1 it is only
  // below 1 * 1 and gets at most 32. At detail 0 Faces holds.
  const int faces = shop.FarFrom(across, 0.5f) ? 20 : shop.FarFrom(across, 1) ? std::min(Faces, 32) : Faces;
  // Ball takes a code, not a number of faces: 1 for 80, -1 for 32, 0 for 20. Numbers in between
  // count as the next lower kind, so 50 gives 32.
  const int detail = faces >= 80 ? 1 : faces >= 32 ? -1 : 0;
  const Vec3 colour = shop.Colour(Colour);
  const Paint paint = Crown ? Leaves(-Size.y / 2, Size.y / 2, colour, shop.Colour(*Crown)) : Paint(colour);
  // Size is the whole width, so half of it scales the ball.
  shop.Mesh.Ball(Pose(Zero, NoRotation, Size * 0.5f), detail, Rough, Soft, shop.Dice.Next(), paint);
}

void TurnedRing::Describe(TypeBuilder<TurnedRing>& type) {
  type.Field("Height", &TurnedRing::Height).Field("Radius", &TurnedRing::Radius).Field("Colour", &TurnedRing::Colour);
}
void TurnedShape::Describe(TypeBuilder<TurnedShape>& type) {
  type.Base<Shape>()
      .Field("Rings", &TurnedShape::Rings)
      .Field("Sides", &TurnedShape::Sides)
      .Field("Soft", &TurnedShape::Soft)
      .Field("Depth", &TurnedShape::Depth)
      .Field("OpenBelow", &TurnedShape::OpenBelow)
      .Field("OpenAbove", &TurnedShape::OpenAbove);
}
void TurnedShape::Make(Workshop& shop) const {
  if (Rings.size() < 2) return shop.Complain("a Turned needs at least two Rings");
  std::vector<Ring> rings;
  Vec3 colour = shop.Colour(Colour);
  for (const TurnedRing& ring : Rings) {
    // The shade is kept from ring to ring instead of being drawn again, so rings without a Colour
    // match the one below exactly. The first falls back to the shape's Colour.
    if (ring.Colour) colour = shop.Colour(*ring.Colour);
    rings.push_back({{0, ring.Height, 0}, {ring.Radius, 0, 0}, {0, 0, ring.Radius * Depth}, colour});
  }
  shop.Mesh.Body(rings, Sides, Soft, !OpenBelow, !OpenAbove);
}

void LimbShape::Describe(TypeBuilder<LimbShape>& type) {
  type.Base<Shape>()
      .Field("From", &LimbShape::From)
      .Field("To", &LimbShape::To)
      .Field("Radius", &LimbShape::Radius)
      .Field("EndRadius", &LimbShape::EndRadius)
      .Field("Sides", &LimbShape::Sides);
}
void LimbShape::Make(Workshop& shop) const {
  const Vec3 colour = shop.Colour(Colour);
  // Without Top the same shade is passed twice; drawing it a second time could give a different
  // one.
  shop.Mesh.Limb(From, To, Radius, EndRadius < 0 ? Radius : EndRadius, colour, Top ? shop.Colour(*Top) : colour, Sides);
}

void BandShape::Describe(TypeBuilder<BandShape>& type) {
  type.Base<Shape>()
      .Field("Points", &BandShape::Points)
      .Field("Width", &BandShape::Width)
      .Field("EndWidth", &BandShape::EndWidth)
      .Field("Thickness", &BandShape::Thickness)
      .Field("Roll", &BandShape::Roll)
      .Field("Stripe", &BandShape::Stripe)
      .Field("Joints", &BandShape::Joints);
}
void BandShape::Make(Workshop& shop) const {
  if (Points.size() < 2) return shop.Complain("a Band needs at least two Points");
  const Vec3 colour = shop.Colour(Colour);
  // The stripe lies between points stripe and stripe + 1. With 9 points last is 8, and 8 - 2 - 1 =
  // 5, so it spans points 5 and 6. Two points give 0, which is why fewer must not get here: the
  // numbers are unsigned.
  const std::size_t last = Points.size() - 1, stripe = last - last / 4 - 1;
  std::vector<Ring> rings;
  for (std::size_t i = 0; i <= last; ++i) {
    const float along = static_cast<float>(i) / static_cast<float>(last);
    // The direction comes from the points on both sides; the first and last use themselves in
    // place of the missing neighbour.
    const Vec3 ahead = glm::normalize(Points[std::min(i + 1, last)] - Points[i > 0 ? i - 1 : 0]);
    const Quat roll = AngleAxis(Roll * along, ahead);
    const Vec3 side = roll * glm::normalize(glm::cross(Up, ahead)), up = glm::cross(ahead, side);
    // The root makes the width change mostly near the start: from 0.1 to 0.3, a quarter of the way
    // along is already 0.2.
    const float width = glm::mix(Width, EndWidth < 0 ? Width : EndWidth, std::sqrt(along));
    // With 5 points and 2 joints, points 0 and 1 go to the first joint, 2 and 3 to the second.
    // Point 4 would give index 2, so it is held to the last one.
    const int joint =
        Joints.empty() ? -1 : shop.FindJoint(Joints[std::min(i * Joints.size() / last, Joints.size() - 1)]);
    const auto add = [&](Vec3 shade) {
      rings.push_back({Points[i], side * width, up * Thickness * 0.5f, shade, joint});
    };
    add(colour);
    if (Stripe && (i == stripe || i == stripe + 1)) {  // two rings at one place part the colours sharply
      add(shop.Colour(*Stripe));
      // The rings must run colour, stripe at the first point and stripe, colour at the second, so
      // that the stripe's colour fills the stretch between them.
      if (i == stripe + 1) std::swap(rings[rings.size() - 1], rings[rings.size() - 2]);
    }
  }
  shop.Mesh.Body(rings, 6, 0.6f, true, true, 0.5f);
}

void GroupShape::Describe(TypeBuilder<GroupShape>& type) { type.Base<Shape>().Field("Parts", &GroupShape::Parts); }
// Parts place themselves within the group first; the group's own Add then moves all their corners
// together. Empty entries are skipped.
void GroupShape::Make(Workshop& shop) const {
  for (const auto& part : Parts) {
    if (part) part->Add(shop);
  }
}

}  // namespace engine::baker
