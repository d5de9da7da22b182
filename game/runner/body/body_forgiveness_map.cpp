/*
 * Decides whether a collision touches a forgiving zone of the runner's body and which reaction
 * belongs to it. BodyForgivenessMap asks its parts in order, and each part tests the contact point
 * against its own box, moved by the collision's MoveDelta. The CreateWith functions build parts
 * and maps in code, while Describe exposes the same fields as data.
 */
#include "game/runner/body/body_forgiveness_map.h"

#include "engine/objects/world.h"
#include "framework/debug/debug_drawer.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<ForgivenessReaction> NamesOf(ForgivenessReaction) {
  using enum ForgivenessReaction;
  // Static, so that the table outlives the call that returns it.
  static constexpr std::pair<std::string_view, ForgivenessReaction> names[] = {
      {"ShoulderKnockRight", ShoulderKnockRight},
      {"ShoulderKnockLeft", ShoulderKnockLeft},
      {"HeadKnock", HeadKnock},
      {"FeetStumble", FeetStumble}};
  return names;
}

void BodyForgivenessPart::Describe(TypeBuilder<BodyForgivenessPart>& type) {
  type.Field("Size", &BodyForgivenessPart::Size)
      .Field("Reaction", &BodyForgivenessPart::Reaction)
      .Field("ForgivenessPartId", &BodyForgivenessPart::ForgivenessPartId);
}

void BodyForgivenessMap::Describe(TypeBuilder<BodyForgivenessMap>& type) {
  type.Field("ForgivenessParts", &BodyForgivenessMap::ForgivenessParts_);
}

BodyForgivenessPart& BodyForgivenessPart::CreateWith(Vec3 size, ForgivenessReaction reaction) {
  return world->Create("BodyForgivenessPart").Add<BodyForgivenessPart>([&](BodyForgivenessPart& part) {
    part.Size = size;
    part.Reaction = reaction;
  });
}

BodyForgivenessMap& BodyForgivenessMap::CreateWith(std::vector<Ref<BodyForgivenessPart>> parts) {
  return world->Create("BodyForgivenessMap").Add<BodyForgivenessMap>([&](BodyForgivenessMap& map) {
    // The callback refers to the parameter, so Add has to run it before CreateWith returns.
    map.ForgivenessParts_ = std::move(parts);
  });
}

bool BodyForgivenessPart::ContainsPointRelativeTo(Vec3 contactPoint, Vec3 offset) const {
  const Vec3 centre = Owner().Position() + offset;
  const Quat rotation = Owner().Rotation();
  // Size is the full edge length: 0.4 reaches 0.2 to each side of the centre.
  const Bounds box{Vec3(0), Size * 0.5f};
  if (DebugDrawer::IsOn()) {
    constexpr Colour Red{1, 0, 0, 1};
    // The drawn box gets no rotation of its own, so for a turned part it only approximates the
    // tested one.
    const Bounds turned = box.Transformed(glm::mat4_cast(rotation));
    DebugDrawer::DrawBox({centre, turned.Extents}, Red, 0.5f);
  }
  // Turning the point back into the part's own axes allows a plain test against an unrotated box.
  return box.Contains(glm::inverse(rotation) * (contactPoint - centre));
}

BodyForgivenessResult BodyForgivenessMap::GetForgivenessResultFor(const MotorCollisionInfo& collisionInfo) const {
  for (const Ref<BodyForgivenessPart>& part : ForgivenessParts_) {
    // Empty references in the list are skipped.
    if (part && part->ContainsPointRelativeTo(collisionInfo.Hit.Point, collisionInfo.MoveDelta)) {
      return {true, part->Reaction};
    }
  }
  // Not forgiven. The default Reaction in this result means nothing, so check IsForgiven first.
  return {};
}

}  // namespace Ostrel::Nembra::RunnerMode
