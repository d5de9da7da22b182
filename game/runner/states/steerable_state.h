#pragma once
#include "game/runner/states/runner_pawn_state.h"

namespace Ostrel::Nembra::RunnerMode {

// Decides the animation of a lane change.
enum class LaneChangeStance { Air, Run, Slide };

// Base of all states in which the player can change lanes.
class SteerableState : public RunnerPawnState {
 public:
  bool IsValidBlocker(const Hit& hit, const RunnerPawn& runner) const override;
  void ResolveLaneChangeStarted(RunnerPawn& runner, LaneChangeDirection direction) const override;
  void ResolveLaneChangeRejected(RunnerPawn& runner, const LaneBlockerInfo& blocker) const override;
  void ResolveInvalidLaneChangeRejected(RunnerPawn& runner, LaneChangeDirection direction) const override;

 protected:
  SteerableState(std::string_view displayName, LaneChangeStance stance)
      : RunnerPawnState(displayName), Stance_(stance) {}

 private:
  LaneChangeStance Stance_;
};

}  // namespace Ostrel::Nembra::RunnerMode
