/*
 * Runs a creature that waits at an offset, moves to its place when the runner is near and strikes
 * once he is closer. SetUp restores the starting state and launches the approach routine; the base
 * class is kept from leaving its ready state until that routine has ended. A sliding runner
 * damages the creature on contact, and other contacts go to the base obstacle. Once knocked out,
 * it neither strikes nor reacts to contact until SetUp heals it.
 */
#include "game/track/obstacles/gharrow_obstacle.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "game/animator_tables.h"
#include "game/track/runner/deals_sliding_damage.h"
#include "game/track/runner/find_runner.h"

namespace Ostrel::Nembra::RunnerMode {

void GharrowObstacle::Describe(TypeBuilder<GharrowObstacle>& type) {
  type.Base<AnimatorControllerObstacle>()
      .Field("PawnDistanceToStartMoving", &GharrowObstacle::PawnDistanceToStartMoving_)
      .Field("StartingOffset", &GharrowObstacle::StartingOffset_)
      .Field("MoveDuration", &GharrowObstacle::MoveDuration_)
      .Field("PawnDistanceToStrike", &GharrowObstacle::PawnDistanceToStrike_)
      .Field("Character", &GharrowObstacle::Character_)
      .Field("KnockedOut", &GharrowObstacle::KnockedOut);
}

void GharrowObstacle::CheckContent(const Reader& reader) const {
  if (!Character_) reader.Complain("Character is needed");
}

void GharrowObstacle::SetUp(ObstacleTraits traits, Ref<const PartTemplate> source) {
  AnimatorControllerObstacle::SetUp(std::move(traits), source);
  health_.FullHeal();
  // Tweens from an earlier use must end before scale and position are reset, or they would go on
  // changing them. The knockout, for one, shrinks the model to 0.
  KillTweens(*Character_);
  Character_->SetLocalScale(Vec3(1));
  Character_->SetLocalPosition(StartingOffset_);
  StartRoutine(approach_, RunIn());
}

const AnimatorControllerState& GharrowObstacle::GetAnimatorControllerStateByCategory(SubStateCategory category) const {
  const auto& moves = CHAR_Gharrow::States();
  switch (category) {
    case SubStateCategory::Ready: return moves.Ready_Loop;
    case SubStateCategory::Active: return moves.Swipe;
    // There is no animation for None, so it ends in the exception, as an unknown value does.
    case SubStateCategory::None: break;
  }
  throw InvalidArgument(Format("{0} does not have an animator state for {1}", "GharrowObstacle", category), "category");
}

// ---- running in ----

Routine GharrowObstacle::RunIn() {
  co_await Until([this] { return WithinDistanceOfPawn(PawnDistanceToStartMoving_); });
  Play(CHAR_Gharrow::States().Run);
  // Local zero is the obstacle's own position. With the defaults the model covers 6 m in 0.5 s, a
  // steady 12 m/s.
  co_await MoveLocalTo(*Character_, Zero, MoveDuration_).SetEase(Ease::Linear);
  Play(CHAR_Gharrow::States().Ready);
}

bool GharrowObstacle::ShouldTransitionFromReady(float) {
  // The approach must have ended, so that no swipe starts on the way in, even if the runner is
  // already within striking distance.
  return !approach_.Running() && !IsKnockedOut() && WithinDistanceOfPawn(PawnDistanceToStrike_);
}

bool GharrowObstacle::WithinDistanceOfPawn(float distance) const {
  const IRunnerPawn* const runner = FindRunner();
  // Measured from the obstacle, not from the moving model, so the starting offset does not change
  // when it reacts. Without a runner the answer is no.
  return runner && Distance(runner->Center(), Owner().Position()) <= distance;
}

// ---- meeting the runner ----

void GharrowObstacle::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) {
  if (IsKnockedOut()) return;
  const IReadOnlyState* const state = pawn.CurrentState();
  // The state is recognised by its display name, so the text here must match that name. Without a
  // state the contact counts as an ordinary one.
  if (!state || state->DisplayName() != "SlidingState") return Obstacle::HandlePawnColliderEntered(pawn, info);
  const auto* const strikes = pawn.Transform().Find<IDealsSlidingDamage>();
  // Without a component that sets the damage, a slide deals 1, which matches the creature's
  // default health.
  TakeDamage(strikes ? strikes->GetSlidingAttackDamage() : Damage(1));
}

void GharrowObstacle::TakeDamage(const Damage& damage) {
  if (IsKnockedOut()) return;
  health_.TakeDamage(damage);
  // Goes on only for the hit that uses up the health. Together with the check at the top, this
  // raises KnockedOut once per life.
  if (!IsKnockedOut()) return;
  constexpr float ShrinkTime = 0.51f;  // seconds
  Play(CHAR_Gharrow::States().Action);
  ScaleTo(*Character_, 0, ShrinkTime);
  KnockedOut();
}

}  // namespace Ostrel::Nembra::RunnerMode
