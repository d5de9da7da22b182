#pragma once
#include "framework/effects/fx.h"
#include "game/runner/states/steerable_state.h"

namespace Ostrel::Nembra::RunnerMode {

// The runner slides on the ground for at least MinSlideTime, and as long as an obstacle is overhead.
class SlidingState final : public SteerableState {
 public:
  enum class SlideTransition { FromRun, FromFastFall };

  SlidingState() : SteerableState("SlidingState", LaneChangeStance::Slide) {}
  void Enter(RunnerPawn& runner) override;
  void Exit(RunnerPawn& runner) override;

  Routine ResolveWallImpact(RunnerPawn& runner) const override;
  bool IsValidBlocker(const Hit& hit, const RunnerPawn& runner) const override;
  Vec3 CalculateLaneChangeGravityDeltaFrom(const RunnerPawn& runner, Vec3 laneChangeDelta,
                                           const ForwardBlockerInfo& forwardBlocker) const override;
  void ResolveLaneChangeRejected(RunnerPawn& runner, const LaneBlockerInfo& blocker) const override;
  void ResolveLaneChangeCompleted(RunnerPawn& runner) const override;

  float MinSlideTime = 0;  // seconds
  SlideTransition Transition = SlideTransition::FromRun;  // set by the previous state

 private:
  void LookAround(RunnerPawn& runner) override;
  void Act(RunnerPawn& runner) override;
  LayerMask LaneChangeMask(const RunnerPawn& runner) const override;
  void ResetExpirationTime(RunnerPawn& runner);
  static bool HasOverheadBlocker(const RunnerPawn& runner);

  double TimeStateEntered_ = 0;  // game time
  bool IsUnderOverheadBlocker_ = false;
  bool isLow_ = false;  // whether the runner's capsule is scaled down
  Ref<FX> SlideFX_;
};

}  // namespace Ostrel::Nembra::RunnerMode
