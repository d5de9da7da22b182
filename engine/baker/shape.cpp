/*
 * Adds a part to the mesh: Add decides whether it is shown, sets the mesh's state for it, has Make
 * build it around the origin and moves the new corners into place. Groups come back to Add from
 * their Make, so that state reaches nested parts too.
 */
#include "engine/baker/shape.h"

#include <algorithm>

namespace engine::baker {

void Shape::Describe(TypeBuilder<Shape>& type) {
  type.Field("At", &Shape::At)
      .Field("Turn", &Shape::Turn)
      .Field("Scale", &Shape::Scale)
      .Field("Colour", &Shape::Colour)
      .Field("Top", &Shape::Top)
      .Field("EdgeLight", &Shape::EdgeLight)
      .Field("Glow", &Shape::Glow)
      .Field("Joint", &Shape::Joint)
      .Field("Copies", &Shape::Copies)
      .Field("Step", &Shape::Step)
      .Field("StepTurn", &Shape::StepTurn)
      .Field("Mirrored", &Shape::Mirrored)
      .Field("OnlyShade", &Shape::OnlyShade)
      .Field("OnlyIn", &Shape::OnlyIn)
      .Field("FromDetail", &Shape::FromDetail)
      .Field("UntilDetail", &Shape::UntilDetail);
}

void Shape::Add(Workshop& shop) const {
  // Stands before the returns below: a skipped part still takes its number from the shared dice,
  // so the parts after it get the same random numbers in any theme and at any detail.
  const OwnDice aside(shop);
  if (!OnlyIn.empty()) {
    shop.UsedTheme = true;
    if (std::none_of(OnlyIn.begin(), OnlyIn.end(), [&](const std::string& name) { return shop.In(name); })) return;
  }
  if (shop.Detail < FromDetail || shop.Detail >= UntilDetail) return;

  MeshBuilder& mesh = shop.Mesh;
  const float glow = mesh.Glow;
  const int joint = mesh.Joint;
  const bool unseen = mesh.Unseen;
  mesh.Unseen |= OnlyShade;
  if (Glow >= 0) mesh.Glow = Glow;
  Mat4 rest(1);
  if (!Joint.empty()) {
    const int found = shop.FindJoint(Joint);
    if (found < 0) return;  // the content check has reported it already
    mesh.Joint = found;
    rest = shop.Joints[found].ToModel;
  }
  Mat4 pose = Pose(At, Turn, Scale);
  const Mat4 step = Pose(Step, StepTurn);
  // step is applied from the left, so it turns about the origin, not the part: At (2, 0, 0), a
  // quarter turn about y and 4 Copies give a ring of radius 2.
  for (int i = 0; i < Copies; ++i, pose = step * pose) {
    for (const float side : {1.f, -1.f}) {
      if (side < 0 && !Mirrored) continue;
      const std::size_t first = mesh.Corners.size();
      Make(shop);
      // rest acts last, so the mirror plane is x = 0 of the joint's space.
      mesh.Place(first, rest * (side < 0 ? Pose(Zero, NoRotation, {-1, 1, 1}) * pose : pose));
    }
  }
  mesh.Glow = glow;
  mesh.Joint = joint;
  mesh.Unseen = unseen;
}

Paint Shape::PaintFor(Workshop& shop) const {
  const Vec3 colour = shop.Colour(Colour);
  return Top ? Capped(colour, shop.Colour(*Top), EdgeLight) : Paint(colour, EdgeLight);
}

}  // namespace engine::baker
