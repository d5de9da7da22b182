#pragma once
#include "game/runner/states/runner_pawn_state.h"

namespace Ostrel::Nembra::RunnerMode {

// Decides the animation of a lane change.
enum class LaneChangeStance { Air, Run, Slide };

// Base of all states in which the player can change lanes.
class SteerableState : public RunnerPawnState {
 public:
  void Update(RunnerPawn& runner, float deltaTime) final;
  bool IsValidBlocker(const Hit& hit, const RunnerPawn& runner) const override;
  void ResolveLaneChangeStarted(RunnerPawn& runner, LaneChangeDirection direction) const override;
  void ResolveLaneChangeRejected(RunnerPawn& runner, const LaneBlockerInfo& blocker) const override;
  void ResolveInvalidLaneChangeRejected(RunnerPawn& runner, LaneChangeDirection direction) const override;

 protected:
  SteerableState(std::string_view displayName, LaneChangeStance stance)
      : RunnerPawnState(displayName), Stance_(stance) {}
  virtual void LookAround(RunnerPawn&) {}  // called first in each frame
  virtual void Act(RunnerPawn& runner) = 0;  // called unless the runner climbs or changes lanes
  virtual LayerMask LaneChangeMask(const RunnerPawn& runner) const;  // layers that can block a change of lanes

 private:
  LaneChangeStance Stance_;
};

}  // namespace Ostrel::Nembra::RunnerMode
