/*
 * Carries the runner through the air until he runs, slides or climbs. In jumping and falling, Act
 * looks for the wish to drop first and otherwise leaves the frame to UpdateFlight, which handles
 * the fall, an extra jump or the landing. A landing leads to RunningState with a transition that
 * selects its animation, while a drop ends in SlidingState. The states share the motor, the
 * latched actions and IsJumpForced, which tells a fall that a jump pad came before it.
 */
#include "game/runner/states/airborne_states.h"

#include <utility>

#include "framework/events/game_events_helper.h"
#include "game/game_events.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {

using enum StandardRunnerAction;

// ---- jumping and falling ----

void AirborneState::LookAround(RunnerPawn& runner) { runner.CountJumpOverObstacle(); }

void AirborneState::Act(RunnerPawn& runner) {
  // Returning here means that a drop wins over an extra jump wished for in the same frame.
  if (runner.CurrentActions()[FastFall]) return runner.ChangeState(runner.States().FastFalling);
  UpdateFlight(runner);
}

void AirborneState::TryExtraJump(RunnerPawn& runner) {
  RunnerMotor& motor = runner.Motor();
  if (!runner.CurrentActions()[Jump] || !motor.CanQueueAdditionalJump()) return;
  // A latched wish can outlast its frame, so it is released once used; otherwise one press could
  // take a further jump.
  runner.ActionsLatch().Release(Jump);
  motor.QueueAdditionalJump(motor.MaxJumpHeight());
  runner.OnExtraJumpPerformed();
  GameEventSystem::Report(Vantor::GameEvents::DoubleJump);
  runner.PlayJumpAnimation(false);
}

// Transition is written before ChangeState because RunningState::Enter reads it to choose the
// animation. If the parameter holds this state's Flight_, as ResolveLaneChangeRejected leaves it,
// the run loop follows in place of a landing animation. After a bump while jumping and then a
// fall, it holds Jumping, which doesn't match Falling, and the usual landing plays.
void AirborneState::Land(RunnerPawn& runner, RunningState::RunTransition transition) const {
  const auto& bumped = CHAR_RunnerPawn_Base::Parameters().LaneChangeAirRejectTransitionState;
  if (runner.AnimatorWrapper().GetIntParameter(bumped) == Flight_) {
    runner.AnimatorWrapper().SetIntParameter(bumped, Flight::Running);
    transition = RunningState::RunTransition::Default;
  }
  runner.States().Running.Transition = transition;
  runner.ChangeState(runner.States().Running);
}

void AirborneState::PlayPartialDamageReaction(RunnerPawn& runner, const Damage& damage) const {
  const auto& moves = CHAR_RunnerPawn_Base::States();
  runner.AnimatorWrapper().SetIntParameter(CHAR_RunnerPawn_Base::Parameters().AirForgivenessState, Flight_);
  if (!damage.IsForgiven) return runner.Play(moves.ForgiveAirHead);
  switch (runner.LastForgivenessReaction) {
    case ForgivenessReaction::ShoulderKnockRight: return runner.Play(moves.ForgiveAirShoulderRight);
    case ForgivenessReaction::ShoulderKnockLeft: return runner.Play(moves.ForgiveAirShoulderLeft);
    // In the air a stumble has no animation of its own and shares the one for the head.
    case ForgivenessReaction::HeadKnock:
    case ForgivenessReaction::FeetStumble: return runner.Play(moves.ForgiveAirHead);
  }
}

Routine AirborneState::ResolveWallImpact(RunnerPawn& runner) const { return runner.ResolveAirborneWallImpact(); }

void AirborneState::ResolveLaneChangeRejected(RunnerPawn& runner, const LaneBlockerInfo& blocker) const {
  runner.AnimatorWrapper().SetIntParameter(CHAR_RunnerPawn_Base::Parameters().LaneChangeAirRejectTransitionState,
                                           Flight_);
  runner.States().Running.LaneChangeTransitionDirection = blocker.LaneChangeDirection;
  SteerableState::ResolveLaneChangeRejected(runner, blocker);
}

// ---- jumping ----

void JumpingState::Enter(RunnerPawn& runner) {
  // A forced height above 0 replaces the usual one: 0 gives MaxJumpHeight, 6 gives 6.
  const float forced = runner.ForcedJumpHeight();
  runner.ActionsLatch().Release(Jump);
  runner.ActionsLatch().Release(FastFall);  // a swipe down before the jump was meant as a slide
  runner.Motor().QueueJump(forced > 0 ? forced : runner.Motor().MaxJumpHeight());
  if (runner.IsIced()) return;
  runner.PlayJumpAnimation(runner.IsJumpForced);
  runner.PlayPawnFX(RunnerPawnFXType::Jump);
}

void JumpingState::Exit(RunnerPawn& runner) { runner.CountJumpOverObstacle(); }

void JumpingState::UpdateFlight(RunnerPawn& runner) {
  const RunnerMotor& motor = runner.Motor();
  // Without this check, such a frame would pass the two tests below and count as a landing.
  if (motor.HasJumpQueued()) return;  // the runner is still on the ground
  if (motor.IsFalling()) return runner.ChangeState(runner.States().Falling);
  if (!motor.IsGrounded()) return TryExtraJump(runner);
  Land(runner, runner.States().Running.Transition);
}

Vec3 JumpingState::CalculateLaneChangeGravityDeltaFrom(const RunnerPawn& runner, Vec3 laneChangeDelta,
                                                       const ForwardBlockerInfo&) const {
  return runner.Motor().CalculateJumpingLaneChangeGravityDelta(laneChangeDelta);
}

// ---- falling ----

void FallingState::Enter(RunnerPawn& runner) {
  runner.AnimatorWrapper().SetLayerWeight(CHAR_RunnerPawn_Base::Layers().UpperBodyLayer, 0);
  runner.BeginFall();
  // The flag is read and cleared before the early return, so that a later fall is not taken for
  // one from a jump pad.
  const bool launched = std::exchange(runner.IsJumpForced, false);
  if (runner.Motor().IsLaneChanging() || runner.IsIced()) return;
  const auto& moves = CHAR_RunnerPawn_Base::States();
  runner.Play(launched ? moves.JumpPadApexLoop : moves.Fall);
  // After a jump pad, FromHighFall goes through Land to RunningState, which then plays
  // HighFallEnd.
  Transition_ = launched ? RunningState::RunTransition::FromHighFall : RunningState::RunTransition::FromFall;
}

void FallingState::UpdateFlight(RunnerPawn& runner) {
  if (runner.Motor().IsGrounded()) {
    Land(runner, Transition_);
    runner.PlayPawnFX(RunnerPawnFXType::Land);
  } else if (runner.Motor().IsInUnrecoverableFall()) {
    runner.HandleUnrecoverableFall();
  } else {
    TryExtraJump(runner);
  }
}

Vec3 FallingState::CalculateLaneChangeGravityDeltaFrom(const RunnerPawn& runner, Vec3 laneChangeDelta,
                                                       const ForwardBlockerInfo& forwardBlocker) const {
  return runner.Motor().CalculateFallingLaneChangeGravityDelta(laneChangeDelta, forwardBlocker);
}

// Enter leaves the fall animation out during a lane change, so it starts here once the change is
// done.
void FallingState::ResolveLaneChangeCompleted(RunnerPawn& runner) const {
  runner.Play(CHAR_RunnerPawn_Base::States().Fall);
}

// ---- dropping ----

void FastFallingState::Enter(RunnerPawn& runner) {
  runner.BeginFall();
  runner.ActionsLatch().Release(FastFall);
  runner.Motor().QueueFastFall();
  if (!runner.IsIced()) runner.Play(CHAR_RunnerPawn_Base::States().FastFall);
  runner.IsJumpForced = false;
}

// This is no AirborneState, so extra jumps are not offered during a drop. A climb comes first,
// then a forced lane change; either one skips the check for the ground in that frame.
void FastFallingState::Update(RunnerPawn& runner, float) {
  const RunnerPawnActions& actions = runner.CurrentActions();
  RunnerPawnStates& states = runner.States();
  if (actions[Ascend]) return runner.ChangeState(states.Ascending);
  if (actions[ForceChangeLaneLeft] || actions[ForceChangeLaneRight]) {
    return runner.ConfigureLaneChange(runner.Motor().Settings().GroundHitMaskValue());
  }
  if (runner.Motor().IsGrounded()) {
    states.Sliding.Transition = SlidingState::SlideTransition::FromFastFall;
    runner.ChangeState(states.Sliding);
    runner.PlayPawnFX(RunnerPawnFXType::Land);
    runner.OnFastFallLanded();
    GameEventSystem::Report(Vantor::GameEvents::SlamDown);
  } else if (runner.Motor().IsInUnrecoverableFall()) {
    runner.HandleUnrecoverableFall();
  }
}

Routine FastFallingState::ResolveWallImpact(RunnerPawn& runner) const { return runner.ResolveAirborneWallImpact(); }

}  // namespace Ostrel::Nembra::RunnerMode
