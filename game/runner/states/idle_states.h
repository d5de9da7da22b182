#pragma once
#include "game/runner/states/runner_pawn_state.h"

// States of a runner who does not run.
namespace Ostrel::Nembra::RunnerMode {

// Before the run is set up, and after it.
class IdleState final : public RunnerPawnState {
 public:
  IdleState() : RunnerPawnState("IdleState") {}
  void Update(RunnerPawn& runner, float deltaTime) override;
};

// On the screen for choosing a runner.
class UIIdleState final : public RunnerPawnState {
 public:
  UIIdleState() : RunnerPawnState("UIIdleState") {}
  void Enter(RunnerPawn& runner) override;
  static void PlayAnimation(RunnerPawn& runner);  // and moves him to his place on that screen
};

// Waits at the hub's door.
class HubIdleState final : public RunnerPawnState {
 public:
  HubIdleState() : RunnerPawnState("HubIdleState") {}
  void Enter(RunnerPawn& runner) override;
  void Exit(RunnerPawn& runner) override;
};

// Walks from the hub's door onto the road. The run tells by StartRunning when it begins.
class HubStartRunState final : public RunnerPawnState {
 public:
  HubStartRunState() : RunnerPawnState("HubStartRunState") {}
  void Enter(RunnerPawn& runner) override;
  void Exit(RunnerPawn& runner) override;
  void Update(RunnerPawn& runner, float deltaTime) override;

 private:
  Event<>::Token introListener_ = 0;
  bool StartRunning_ = false;  // the runner has set off
};

}  // namespace Ostrel::Nembra::RunnerMode
