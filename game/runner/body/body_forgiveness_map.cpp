#include "game/runner/body/body_forgiveness_map.h"

#include "engine/objects/world.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<ForgivenessReaction> NamesOf(ForgivenessReaction) {
  using enum ForgivenessReaction;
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
    map.ForgivenessParts_ = std::move(parts);
  });
}

bool BodyForgivenessPart::ContainsPointRelativeTo(Vec3 contactPoint, Vec3 offset) const {
  const Vec3 fromCentre = contactPoint - (Owner().Position() + offset);
  return Bounds{Vec3(0), Size * 0.5f}.Contains(glm::inverse(Owner().Rotation()) * fromCentre);
}

BodyForgivenessResult BodyForgivenessMap::GetForgivenessResultFor(const MotorCollisionInfo& collisionInfo) const {
  for (const Ref<BodyForgivenessPart>& part : ForgivenessParts_) {
    if (part && part->ContainsPointRelativeTo(collisionInfo.Hit.Point, collisionInfo.MoveDelta)) {
      return {true, part->Reaction};
    }
  }
  return {};
}

}  // namespace Ostrel::Nembra::RunnerMode
