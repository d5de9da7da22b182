#include "game/runner/states/steerable_state.h"

#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {

void SteerableState::Update(RunnerPawn& runner, float) {
  LookAround(runner);
  const RunnerPawnActions& actions = runner.CurrentActions();
  if (actions[StandardRunnerAction::Ascend]) return runner.ChangeState(runner.States().Ascending);
  if (actions.ShouldLaneChange()) return runner.ConfigureLaneChange(LaneChangeMask(runner));
  Act(runner);
}

LayerMask SteerableState::LaneChangeMask(const RunnerPawn& runner) const {
  return runner.Motor().Settings().GroundHitMaskValue();
}

// Jump pads and other triggers let the runner through, so they are no walls between two lanes.
bool SteerableState::IsValidBlocker(const Hit& hit, const RunnerPawn&) const {
  if (!hit.Collider->IsTrigger()) return true;
  const auto* const touched = hit.Collider->Owner().FindInParents<IRunnerPawnCollidable>();
  return touched && touched->BlocksLaneChanging();
}

void SteerableState::ResolveLaneChangeStarted(RunnerPawn& runner, LaneChangeDirection direction) const {
  runner.PlayLaneChangingFX(Stance_, direction);
}

// If the blocker may be passed in a moment, the wish is kept, and the runner changes lanes as soon as there is room.
void SteerableState::ResolveLaneChangeRejected(RunnerPawn& runner, const LaneBlockerInfo& blocker) const {
  const LaneChangeDirection direction = blocker.LaneChangeDirection;
  if (runner.CanQueueLaneChangeAfter(blocker) && runner.RetryLaneChange(direction)) return;
  runner.TryPlayLaneChangeRejected(blocker.ForwardBlockerInfo, Stance_, direction);
}

void SteerableState::ResolveInvalidLaneChangeRejected(RunnerPawn& runner, LaneChangeDirection direction) const {
  runner.TryQueueLaneChangeToExpandingLane(direction);
}

}  // namespace Ostrel::Nembra::RunnerMode
