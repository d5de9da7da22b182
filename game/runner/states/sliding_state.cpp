/*
 * Keeps the runner low until a minimum time has passed and nothing hangs over him. Enter starts
 * the clock and shrinks the capsule, and Exit restores it. In each frame the base class calls
 * LookAround before anything else, so Act decides with a fresh IsUnderOverheadBlocker_. Act then
 * picks the next state, or latches a wish that cannot be met yet. The same flag also decides which
 * colliders block a change of lanes.
 */
#include "game/runner/states/sliding_state.h"

#include <algorithm>
#include <array>

#include "engine/loop/time.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

using enum StandardRunnerAction;

void SlidingState::Enter(RunnerPawn& runner) {
  const auto& moves = CHAR_RunnerPawn_Base::States();
  runner.Motor().ResetAdditionalJumpsCount();
  runner.Motor().IsSliding = true;
  ResetExpirationTime(runner);
  runner.AnimatorWrapper().SetLayerWeight(CHAR_RunnerPawn_Base::Layers().UpperBodyLayer, 0);
  runner.States().Running.IsRolling = Transition == SlideTransition::FromFastFall;
  if (runner.IsIced()) return;  // a frozen runner has no animations

  runner.Motor().SetCharacterColliderScale(runner.SlidingColliderScale());
  // Tells Exit that the capsule was really scaled, since the return above leaves an iced runner at
  // full size.
  isLow_ = true;
  runner.Play(Transition == SlideTransition::FromRun ? moves.SlideBegin : moves.FastFallEnd);
  SlideFX_ = runner.PlayPawnFX(RunnerPawnFXType::Slide, true);
}

void SlidingState::Exit(RunnerPawn& runner) {
  runner.Motor().IsSliding = false;
  // The reciprocal takes back the factor from Enter, for example 0.5 and then 2. Clearing the flag
  // in the same step keeps a second Exit from enlarging the capsule.
  if (std::exchange(isLow_, false)) runner.Motor().SetCharacterColliderScale(1 / runner.SlidingColliderScale());
  if (SlideFX_) SlideFX_->Stop();
  SlideFX_ = nullptr;
}

void SlidingState::ResetExpirationTime(RunnerPawn& runner) {
  TimeStateEntered_ = Time::Now();
  runner.ActionsLatch().Release(Slide);
}

void SlidingState::LookAround(RunnerPawn& runner) {
  runner.CountSliderUnderObstacle();
  IsUnderOverheadBlocker_ = HasOverheadBlocker(runner);
}

LayerMask SlidingState::LaneChangeMask(const RunnerPawn& runner) const { return runner.SlidingLaneChangeMask(); }

void SlidingState::Act(RunnerPawn& runner) {
  const RunnerPawnActions& actions = runner.CurrentActions();
  RunnerPawnStates& states = runner.States();
  const RunnerMotor& motor = runner.Motor();
  const bool done = Time::Now() - TimeStateEntered_ >= MinSlideTime;
  if (actions[Slide]) {  // the player slides again during this slide
    // Too early or in the air, the wish is latched and the clock runs on.
    if (!done || !motor.IsGrounded()) return runner.ActionsLatch().RequestAction(Slide);
    ResetExpirationTime(runner);
    return runner.Play(CHAR_RunnerPawn_Base::States().SlideBegin);
  }
  // Tested before the overhead check, so a runner without ground falls even below an obstacle, but
  // not before the minimum time is over.
  if (done && !motor.IsGrounded()) return runner.ChangeState(states.Falling);
  if (done && !IsUnderOverheadBlocker_) {
    states.Running.Transition = RunningState::RunTransition::FromSlide;
    return runner.ChangeState(states.Running);
  }
  // Reached only while the slide has to go on. A jump from the ground may cut the minimum time
  // short.
  if (!actions[Jump] || !motor.IsGrounded()) return;
  if (IsUnderOverheadBlocker_) return runner.ActionsLatch().RequestAction(Jump);  // he jumps behind the obstacle
  runner.ChangeState(states.Jumping);
}

// Whether an obstacle overhead keeps the runner from standing up. Colliders that touch the sliding runner do not count.
bool SlidingState::HasOverheadBlocker(const RunnerPawn& runner) {
  const RunnerMotor& motor = runner.Motor();
  std::array<Hit, 10> buffer;
  const auto hits = SphereCast(runner.Position() + motor.GetScaledMoveSensorCenter(), motor.Capsule().Radius(), Up,
                               motor.GetScaledMoveSensorHeight(), buffer, motor.Settings().MotorMoveMaskValue());
  return std::ranges::any_of(hits, [](const Hit& hit) {
    const bool isInTheWay = !hit.Collider->IsTrigger() || hit.Collider->Owner().FindInParents<Obstacle>();
    return hit.Distance > 0 && isInTheWay;
  });
}

Routine SlidingState::ResolveWallImpact(RunnerPawn& runner) const {
  runner.Play(CHAR_RunnerPawn_Base::States().SlideImpact);
  return NothingLeft();
}

// While something is overhead, every hit blocks. Otherwise a collidable object decides for itself,
// and a collider that belongs to none blocks even if it is a trigger, unlike in the base class.
bool SlidingState::IsValidBlocker(const Hit& hit, const RunnerPawn&) const {
  const auto* touched = hit.Collider->Owner().FindInParents<IRunnerPawnCollidable>();
  return !touched || IsUnderOverheadBlocker_ || touched->BlocksLaneChanging();
}

Vec3 SlidingState::CalculateLaneChangeGravityDeltaFrom(const RunnerPawn& runner, Vec3 laneChangeDelta,
                                                       const ForwardBlockerInfo& forwardBlocker) const {
  return runner.Motor().CalculateGroundedLaneChangeGravityDelta(laneChangeDelta, forwardBlocker);
}

void SlidingState::ResolveLaneChangeRejected(RunnerPawn& runner, const LaneBlockerInfo& blocker) const {
  const Ref<Collider> collider = blocker.HitInfo.Collider;
  const bool passes = IsUnderOverheadBlocker_ && collider && collider->Owner().FindInParents<IRunnerPawnCollidable>();
  // The retry is asked for only if the blocker passes; if it is refused, the base class handles
  // the rejection as usual.
  if (!passes || !runner.RetryLaneChange(blocker.LaneChangeDirection)) {
    SteerableState::ResolveLaneChangeRejected(runner, blocker);
  }
}

void SlidingState::ResolveLaneChangeCompleted(RunnerPawn& runner) const {
  runner.Play(CHAR_RunnerPawn_Base::States().SlideLoop);
}

}  // namespace Ostrel::Nembra::RunnerMode
