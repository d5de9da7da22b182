#pragma once
#include "engine/text/text_hash.h"
#include "framework/actors/state_machine.h"
#include "framework/boot/runnable.h"
#include "game/runner/motion/lane_change.h"

namespace Ostrel::Nembra::RunnerMode {

class Damage;
class RunnerPawn;

// Base of the runner's states: what he does now, and how he reacts to hits and blocked lane changes meanwhile. Each
// runner has one object of each state, which keeps its fields between two visits.
class RunnerPawnState : public State<RunnerPawn> {
 public:
  std::int32_t ID() const { return TextHash(DisplayName()); }  // saved data refer to states by this id

  // Called for a hit that did not kill the runner.
  virtual void PlayPartialDamageReaction(RunnerPawn&, const Damage&) const {}
  // The animation of a death at a wall in this state. DeathState drives it, one step a frame.
  virtual Routine ResolveWallImpact(RunnerPawn&) const { return NothingLeft(); }

  // ---- lane changes, called by the motor ----
  virtual bool IsValidBlocker(const Hit&, const RunnerPawn&) const { return true; }
  // Returns the change of height during a lane change.
  virtual Vec3 CalculateLaneChangeGravityDeltaFrom(const RunnerPawn&, Vec3 /*laneChangeDelta*/,
                                                   const ForwardBlockerInfo&) const {
    return Vec3(0);
  }
  virtual void ResolveLaneChangeStarted(RunnerPawn&, LaneChangeDirection) const {}
  virtual void ResolveLaneChangeRejected(RunnerPawn&, const LaneBlockerInfo&) const {}
  // Called if there is no lane on that side.
  virtual void ResolveInvalidLaneChangeRejected(RunnerPawn&, LaneChangeDirection) const {}
  virtual void ResolveLaneChangeCompleted(RunnerPawn&) const {}

 protected:
  using State<RunnerPawn>::State;
};

}  // namespace Ostrel::Nembra::RunnerMode
