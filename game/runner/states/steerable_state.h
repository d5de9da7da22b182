#pragma once
#include "game/runner/states/runner_pawn_state.h"

namespace Ostrel::Nembra::RunnerMode {

// How a change of lane looks.
enum class LaneChangeStance { Air, Run, Slide };

// The base of all states in which the player steers.
class SteerableState : public RunnerPawnState {
 public:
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
