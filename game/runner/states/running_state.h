#pragma once
#include "game/runner/states/steerable_state.h"

namespace Ostrel::Nembra::RunnerMode {

// The runner runs on the ground.
class RunningState final : public SteerableState {
 public:
  // The previous state, which decides the first steps.
  enum class RunTransition { Default, FromSlide, FromFall, FromHighFall };

  RunningState() : SteerableState("RunningState", LaneChangeStance::Run) {}
  void Enter(RunnerPawn& runner) override;

  void PlayPartialDamageReaction(RunnerPawn& runner, const Damage& damage) const override;
  Routine ResolveWallImpact(RunnerPawn& runner) const override;
  Vec3 CalculateLaneChangeGravityDeltaFrom(const RunnerPawn& runner, Vec3 laneChangeDelta,
                                           const ForwardBlockerInfo& forwardBlocker) const override;
  void ResolveLaneChangeCompleted(RunnerPawn& runner) const override;

  // Set by the previous states.
  RunTransition Transition = RunTransition::Default;
  LaneChangeDirection LaneChangeTransitionDirection{};  // of the last lane change that was blocked in the air
  bool IsRolling = false;  // whether the last slide followed a drop

 private:
  void Act(RunnerPawn& runner) override;
};

}  // namespace Ostrel::Nembra::RunnerMode
