#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "game/runner/body/runner_pawn_body_wrapper.h"
#include "game/runner_pawn_collidable.h"

namespace Ostrel::Nembra::RunnerMode {

// The animation of a forgiven touch.
enum class ForgivenessReaction { ShoulderKnockRight, ShoulderKnockLeft, HeadKnock, FeetStumble };
EnumNames<ForgivenessReaction> NamesOf(ForgivenessReaction);

// A box around the head, a shoulder or the feet: a touch inside it costs nothing. It turns with the runner.
class BodyForgivenessPart final : public Component {
 public:
  static void Describe(TypeBuilder<BodyForgivenessPart>& type);
  // Creates the part on an object of its own.
  static BodyForgivenessPart& CreateWith(Vec3 size, ForgivenessReaction reaction);

  bool ContainsPointRelativeTo(Vec3 contactPoint, Vec3 offset) const;  // offset: metres by which the box is moved

  Vec3 Size{0};  // metres
  ForgivenessReaction Reaction = ForgivenessReaction::ShoulderKnockRight;
  RunnerMode::ForgivenessPartId ForgivenessPartId = RunnerMode::ForgivenessPartId::Head;
};

struct BodyForgivenessResult {
  bool IsForgiven = false;
  ForgivenessReaction Reaction = ForgivenessReaction::ShoulderKnockRight;
};

class BodyForgivenessMap final : public Component {
 public:
  static void Describe(TypeBuilder<BodyForgivenessMap>& type);
  // Creates the map on an object of its own.
  static BodyForgivenessMap& CreateWith(std::vector<Ref<BodyForgivenessPart>> parts);

  BodyForgivenessResult GetForgivenessResultFor(const MotorCollisionInfo& collisionInfo) const;
  const std::vector<Ref<BodyForgivenessPart>>& ForgivenessParts() const { return ForgivenessParts_; }

 private:
  std::vector<Ref<BodyForgivenessPart>> ForgivenessParts_;  // where boxes overlap, the first one counts
};

}  // namespace Ostrel::Nembra::RunnerMode
