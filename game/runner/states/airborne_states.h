#pragma once
#include "game/runner/states/running_state.h"

namespace Ostrel::Nembra::RunnerMode {

// Base of jumping and falling: the player can change lanes, jump again and drop.
class AirborneState : public SteerableState {
 public:
  void PlayPartialDamageReaction(RunnerPawn& runner, const Damage& damage) const override;
  Routine ResolveWallImpact(RunnerPawn& runner) const override;
  void ResolveLaneChangeRejected(RunnerPawn& runner, const LaneBlockerInfo& blocker) const override;

 protected:
  // Values of an animator parameter. They tell which state follows a bump in the air.
  enum Flight { Jumping, Falling, Running };

  AirborneState(std::string_view displayName, Flight flight)
      : SteerableState(displayName, LaneChangeStance::Air), Flight_(flight) {}
  void LookAround(RunnerPawn& runner) override;
  void Act(RunnerPawn& runner) override;
  virtual void UpdateFlight(RunnerPawn& runner) = 0;
  static void TryExtraJump(RunnerPawn& runner);
  // Plays the animation of a landing; after a bump the one of running.
  void Land(RunnerPawn& runner, RunningState::RunTransition transition) const;

 private:
  Flight Flight_;
};

class JumpingState final : public AirborneState {
 public:
  JumpingState() : AirborneState("JumpingState", Jumping) {}
  void Enter(RunnerPawn& runner) override;
  void Exit(RunnerPawn& runner) override;
  Vec3 CalculateLaneChangeGravityDeltaFrom(const RunnerPawn& runner, Vec3 laneChangeDelta,
                                           const ForwardBlockerInfo& forwardBlocker) const override;

 private:
  void UpdateFlight(RunnerPawn& runner) override;
};

class FallingState final : public AirborneState {
 public:
  FallingState() : AirborneState("FallingState", Falling) {}
  void Enter(RunnerPawn& runner) override;
  Vec3 CalculateLaneChangeGravityDeltaFrom(const RunnerPawn& runner, Vec3 laneChangeDelta,
                                           const ForwardBlockerInfo& forwardBlocker) const override;
  void ResolveLaneChangeCompleted(RunnerPawn& runner) const override;

 private:
  void UpdateFlight(RunnerPawn& runner) override;

  RunningState::RunTransition Transition_ = RunningState::RunTransition::FromFall;
};

// The player drops out of a jump. Ends in a slide.
class FastFallingState final : public RunnerPawnState {
 public:
  FastFallingState() : RunnerPawnState("FastFallingState") {}
  void Enter(RunnerPawn& runner) override;
  void Update(RunnerPawn& runner, float deltaTime) override;
  Routine ResolveWallImpact(RunnerPawn& runner) const override;
};

}  // namespace Ostrel::Nembra::RunnerMode
