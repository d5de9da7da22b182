#pragma once
#include "game/runner/states/runner_pawn_state.h"

// The runner who does not run.
namespace Ostrel::Nembra::RunnerMode {

// Before anybody says what to do, and after the run.
class IdleState final : public RunnerPawnState {
 public:
  IdleState() : RunnerPawnState("IdleState") {}
  void Update(RunnerPawn& runner, float deltaTime) override;
};

// On the screen where runners are chosen.
class UIIdleState final : public RunnerPawnState {
 public:
  UIIdleState() : RunnerPawnState("UIIdleState") {}
  void Enter(RunnerPawn& runner) override;
  static void PlayAnimation(RunnerPawn& runner);  // in its place there
};

// At the door of the hub.
class HubIdleState final : public RunnerPawnState {
 public:
  HubIdleState() : RunnerPawnState("HubIdleState") {}
  void Enter(RunnerPawn& runner) override;
  void Exit(RunnerPawn& runner) override;
};

// From there onto the road. The run says when it really begins.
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
