#pragma once
#include "engine/text/text_hash.h"
#include "framework/actors/state_machine.h"
#include "framework/boot/runnable.h"
#include "game/runner/motion/lane_change.h"

namespace Ostrel::Nembra::RunnerMode {

class Damage;
class RunnerPawn;

// What the runner does at the moment, and how it takes what happens meanwhile. The states are the pawn's; what one of
// them keeps between two visits stands in its class.
class RunnerPawnState : public State<RunnerPawn> {
 public:
  std::int32_t ID() const { return TextHash(DisplayName()); }  // stored data names states by it

  virtual void PlayPartialDamageReaction(RunnerPawn&, const Damage&) const {}  // a hit that did not kill
  // How a runner in this state ends at a wall. Driven by hand, a step each frame.
  virtual Routine ResolveWallImpact(RunnerPawn&) const { return NothingLeft(); }

  // ---- changes of lane, from the motor ----
  virtual bool IsValidBlocker(const Hit&, const RunnerPawn&) const { return true; }
  // How much higher or lower the runner will be in the other lane.
  virtual Vec3 CalculateLaneChangeGravityDeltaFrom(const RunnerPawn&, Vec3 /*laneChangeDelta*/,
                                                   const ForwardBlockerInfo&) const {
    return Vec3(0);
  }
  virtual void ResolveLaneChangeStarted(RunnerPawn&, LaneChangeDirection) const {}
  virtual void ResolveLaneChangeRejected(RunnerPawn&, const LaneBlockerInfo&) const {}
  virtual void ResolveInvalidLaneChangeRejected(RunnerPawn&, LaneChangeDirection) const {}  // there is no lane
  virtual void ResolveLaneChangeCompleted(RunnerPawn&) const {}

 protected:
  using State<RunnerPawn>::State;
};

}  // namespace Ostrel::Nembra::RunnerMode
