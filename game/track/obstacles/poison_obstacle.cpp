/*
 * Marks the damage of an obstacle as avoidable or unavoidable and lets an invisible boundary start
 * or stop damage that goes on over time. Change handles the first job by tagging the traits it is
 * given. The trigger callbacks handle the second, and they also raise events for whatever listens
 * to the zone. PoisonObstacleType_ decides which parts apply: a Regular one adds no tag, and only
 * an Unavoidable one touches continuous damage.
 */
#include "game/track/obstacles/poison_obstacle.h"

#include "game/track/runner/runner_pawn_interface.h"
#include "game/track/runner/takes_continuous_damage.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<OperatorTypeUnavoidable> NamesOf(OperatorTypeUnavoidable) {
  using enum OperatorTypeUnavoidable;
  static constexpr std::pair<std::string_view, OperatorTypeUnavoidable> names[] = {
      {"None", None}, {"Start", Start}, {"End", End}};
  return names;
}

void PoisonObstacle::Describe(TypeBuilder<PoisonObstacle>& type) {
  type.Field("HazardType", &PoisonObstacle::HazardType_)
      .Field("PoisonObstacleType", &PoisonObstacle::PoisonObstacleType_, "PoisonType")
      .Field("PuddleVfx", &PoisonObstacle::PuddleVfx_, "Puddle")
      .Field("PuddlePopInGame", &PoisonObstacle::PuddlePopInGame_)
      .Field("OperatorType", &PoisonObstacle::OperatorType_)
      .Field("OnCollisionWithPawn", &PoisonObstacle::OnCollisionWithPawn)
      .Field("OnCollisionExitPawn", &PoisonObstacle::OnCollisionExitPawn);
}

void PoisonObstacle::OnEnable() {
  // The base class does its own enabling first; the puddle is then only switched on here, never
  // off.
  ObstacleChanger::OnEnable();
  if (PuddleVfx_ && PoisonObstacleType_ == PoisonObstacleType::Avoidable) PuddleVfx_->SetActive(true);
}

void PoisonObstacle::Change(ObstacleTraits& traits) const {
  // A Regular obstacle leaves the damage untagged.
  if (PoisonObstacleType_ == PoisonObstacleType::Regular) return;
  const bool isAvoidable = PoisonObstacleType_ == PoisonObstacleType::Avoidable;
  const int tag = DamageTags::GetTagID(isAvoidable ? "avoidableobstacle" : "unavoidableobstacle");
  // The loop goes over pointers so that the tag lands in the caller's traits and not in a copy. An
  // empty optional is skipped.
  for (std::optional<Damage>* damage : {&traits.CollisionDamage, &traits.PartialForgivenessDamage}) {
    if (*damage) (*damage)->AddTag(tag);
  }
}

void PoisonObstacle::OnTriggerEnter(Collider& other) {
  auto* const runner = other.Owner().Find<IRunnerPawn>();
  if (!runner) return;
  // Raised for a runner in every configuration, before the checks that concern continuous damage.
  OnCollisionWithPawn();
  auto* const hurt = dynamic_cast<ITakesContinuousDamage*>(runner);
  if (!hurt || PoisonObstacleType_ != PoisonObstacleType::Unavoidable) return;
  // End ignores HazardType_, because the stop call takes no hazard. For example, a zone with Start
  // and Fire begins fire damage, and a later zone with End stops it. Leaving the first zone does
  // not, since OnTriggerExit only raises its event.
  if (OperatorType_ == OperatorTypeUnavoidable::End) hurt->StopContinuousUnavoidableDamage();
  if (OperatorType_ != OperatorTypeUnavoidable::Start) return;
  switch (HazardType_) {
    // Hearts has no continuous form here, so such a zone starts nothing.
    case HazardTypes::Hearts: return;
    case HazardTypes::Poison: return hurt->StartContinuousUnavoidablePoisonDamage();
    case HazardTypes::Ice: return hurt->StartContinuousUnavoidableIceDamage();
    case HazardTypes::Fire: return hurt->StartContinuousUnavoidableFireDamage();
  }
}

void PoisonObstacle::OnTriggerExit(Collider& other) {
  if (other.Owner().Find<IRunnerPawn>()) OnCollisionExitPawn();
}

}  // namespace Ostrel::Nembra::RunnerMode
