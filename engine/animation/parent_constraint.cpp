/*
 * Places its owner at the weighted mean of several source objects, each with the same offsets
 * applied, and leaves it where it is when no source counts.
 */
#include "engine/animation/parent_constraint.h"

#include "engine/objects/scene_object.h"

namespace engine {

void ParentConstraint::Source::Describe(TypeBuilder<Source>& type) {
  type.Field("Object", &Source::Object).Field("Weight", &Source::Weight);
}
void ParentConstraint::Describe(TypeBuilder<ParentConstraint>& type) {
  type.Field("Sources", &ParentConstraint::Sources)
      .Field("Offset", &ParentConstraint::Offset)
      .Field("RotationOffset", &ParentConstraint::RotationOffset);
}

void ParentConstraint::Advance(float) {
  float weights = 0;
  Vec3 position{0};
  Quat rotation = NoRotation;
  for (const Source& source : Sources) {
    if (!source.Object || source.Weight <= 0) continue;
    weights += source.Weight;
    // Weights need not sum to 1: with 1 and 3, the shares are 1 and then 0.75. The first source
    // replaces the starting values entirely.
    const float share = source.Weight / weights;
    position = Lerp(position, source.Object->WorldPoint(Offset), share);
    rotation = Slerp(rotation, source.Object->Rotation() * RotationOffset, share);
  }
  if (weights > 0) Owner().SetPose(position, rotation);
}

}  // namespace engine
