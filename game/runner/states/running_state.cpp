/*
 * Keeps the runner on the road and leads from there into a jump, a slide or a fall. Whoever sends
 * him here sets Transition first, and Enter picks the matching animation from it; the value is not
 * cleared afterwards. During a lane change this state has the motor work out the height for a
 * runner on the ground.
 */
#include "game/runner/states/running_state.h"

#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {

using enum StandardRunnerAction;

void RunningState::Enter(RunnerPawn& runner) {
  const auto& moves = CHAR_RunnerPawn_Base::States();
  // Back on the road, he may use his extra jumps again.
  runner.Motor().ResetAdditionalJumpsCount();
  switch (Transition) {
    case RunTransition::Default: return runner.Play(moves.RunLoop);
    case RunTransition::FromSlide: return runner.Play(moves.SlideEnd);
    case RunTransition::FromFall: return runner.Play(moves.FallEnd);
    case RunTransition::FromHighFall: return runner.Play(moves.HighFallEnd);
  }
}

void RunningState::Act(RunnerPawn& runner) {
  const RunnerPawnActions& actions = runner.CurrentActions();
  RunnerPawnStates& states = runner.States();
  // A jump wins over a slide wished for in the same frame.
  if (actions[Jump]) return runner.ChangeState(states.Jumping);
  if (actions[Slide]) {
    states.Sliding.Transition = SlidingState::SlideTransition::FromRun;
    return runner.ChangeState(states.Sliding);
  }
  // There is no return here, so obstacles behind him are counted even in the frame in which a fall
  // begins.
  if (runner.Motor().IsFalling()) runner.ChangeState(states.Falling);
  runner.CountObstaclesLeftBehind();
}

void RunningState::PlayPartialDamageReaction(RunnerPawn& runner, const Damage& damage) const {
  const auto& moves = CHAR_RunnerPawn_Base::States();
  if (!damage.IsForgiven) {
    // The weight stays at 1 after the stumble, until a state such as falling or death sets it back
    // to 0.
    runner.AnimatorWrapper().SetLayerWeight(CHAR_RunnerPawn_Base::Layers().UpperBodyLayer, 1);
    return runner.Play(moves.Stumble);
  }
  switch (runner.LastForgivenessReaction) {
    case ForgivenessReaction::ShoulderKnockRight: return runner.Play(moves.ForgiveRunShoulderRight);
    case ForgivenessReaction::ShoulderKnockLeft: return runner.Play(moves.ForgiveRunShoulderLeft);
    case ForgivenessReaction::HeadKnock: return runner.Play(moves.ForgiveRunHead);
    case ForgivenessReaction::FeetStumble: return runner.Play(moves.ForgiveRunFeet);
  }
}

// The splat starts before the routine is handed back, and that routine is empty, so DeathState
// doesn't wait for the animation to end.
Routine RunningState::ResolveWallImpact(RunnerPawn& runner) const {
  runner.Play(CHAR_RunnerPawn_Base::States().WallSplat);
  return NothingLeft();
}

Vec3 RunningState::CalculateLaneChangeGravityDeltaFrom(const RunnerPawn& runner, Vec3 laneChangeDelta,
                                                       const ForwardBlockerInfo& forwardBlocker) const {
  return runner.Motor().CalculateGroundedLaneChangeGravityDelta(laneChangeDelta, forwardBlocker);
}

void RunningState::ResolveLaneChangeCompleted(RunnerPawn& runner) const {
  runner.Play(CHAR_RunnerPawn_Base::States().RunLoop);
}

}  // namespace Ostrel::Nembra::RunnerMode
