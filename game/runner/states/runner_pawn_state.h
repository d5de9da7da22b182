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
  std::int32_t ID() const { return TextHash(DisplayName()); }  // saved data names states by it

  virtual void PlayPartialDamageReaction(RunnerPawn&, const Damage&) const {}  // a hit that did not kill
  // The animation of a death at a wall in this state. DeathState drives it, one step a frame.
  virtual Routine ResolveWallImpact(RunnerPawn&) const { return NothingLeft(); }

  // ---- lane changes, called by the motor ----
  virtual bool IsValidBlocker(const Hit&, const RunnerPawn&) const { return true; }
  // The change of height during a lane change.
  virtual Vec3 CalculateLaneChangeGravityDeltaFrom(const RunnerPawn&, Vec3 /*laneChangeDelta*/,
                                                   const ForwardBlockerInfo&) const {
    return Vec3(0);
  }
  virtual void ResolveLaneChangeStarted(RunnerPawn&, LaneChangeDirection) const {}
  virtual void ResolveLaneChangeRejected(RunnerPawn&, const LaneBlockerInfo&) const {}
  virtual void ResolveInvalidLaneChangeRejected(RunnerPawn&, LaneChangeDirection) const {}  // no lane on that side
  virtual void ResolveLaneChangeCompleted(RunnerPawn&) const {}

 protected:
  using State<RunnerPawn>::State;
};

}  // namespace Ostrel::Nembra::RunnerMode
