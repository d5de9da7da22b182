/*
 * Moves a group's object to the weighted middle of its targets and measures the radius around
 * them, skipping empty targets.
 */
#include "engine/cameras/target_group.h"

#include <algorithm>

#include "engine/objects/scene_object.h"

namespace engine {

void TargetGroup::Member::Describe(TypeBuilder<Member>& type) {
  type.Field("Target", &Member::Target).Field("Weight", &Member::Weight).Field("Radius", &Member::Radius);
}
void TargetGroup::Describe(TypeBuilder<TargetGroup>& type) { type.Field("Members", &TargetGroup::Members); }

void TargetGroup::Place() {
  Vec3 sum{0};
  float weights = 0;
  for (const Member& member : Members) {
    if (!member.Target) continue;
    sum += member.Target->Position() * member.Weight;
    weights += member.Weight;
  }
  // Without weight there is no middle, so the old place and radius stay.
  if (weights <= 0) return;
  // Weights 1 and 3 at x = 0 and 8 give 24 / 4 = 6.
  const Vec3 middle = sum / weights;
  Owner().SetPosition(middle);
  radius_ = 0;
  for (const Member& member : Members) {
    if (member.Target) radius_ = std::max(radius_, Distance(member.Target->Position(), middle) + member.Radius);
  }
}

}  // namespace engine
