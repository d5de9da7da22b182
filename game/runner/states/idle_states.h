#pragma once
#include "game/runner/states/runner_pawn_state.h"

// States in which the runner does not run.
namespace Ostrel::Nembra::RunnerMode {

// The state before the run is set up, and after its end.
class IdleState final : public RunnerPawnState {
 public:
  IdleState() : RunnerPawnState("IdleState") {}
  void Update(RunnerPawn& runner, float deltaTime) override;
};

// The state on the screen for choosing a runner.
class UIIdleState final : public RunnerPawnState {
 public:
  UIIdleState() : RunnerPawnState("UIIdleState") {}
  void Enter(RunnerPawn& runner) override;
  static void PlayAnimation(RunnerPawn& runner);  // also moves the runner to his place on that screen
};

// The runner waits at the hub's door.
class HubIdleState final : public RunnerPawnState {
 public:
  HubIdleState() : RunnerPawnState("HubIdleState") {}
  void Enter(RunnerPawn& runner) override;
  void Exit(RunnerPawn& runner) override;
};

// The runner walks from the hub's door onto the road, until RunnerPawn::StartRunning.
class HubStartRunState final : public RunnerPawnState {
 public:
  HubStartRunState() : RunnerPawnState("HubStartRunState") {}
  void Enter(RunnerPawn& runner) override;
  void Exit(RunnerPawn& runner) override;
  void Update(RunnerPawn& runner, float deltaTime) override;

 private:
  Event<>::Token introListener_ = 0;
  bool StartRunning_ = false;  // true once the runner has taken the first step
};

}  // namespace Ostrel::Nembra::RunnerMode
