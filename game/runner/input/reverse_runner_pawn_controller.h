#pragma once
#include "game/runner/input/runner_pawn_controller.h"

namespace Ostrel::Nembra::RunnerMode {

// Swaps left and right of the player's input. A tap does nothing.
class ReverseRunnerPawnController final : public RunnerPawnController {
 public:
  using RunnerPawnController::RunnerPawnController;

  RunnerPawnActions& Think(float deltaTime) override {
    using enum StandardRunnerAction;
    const RunnerPawnActions wanted = RunnerPawnController::Think(deltaTime);
    CurrentActions_.Set(ChangeLaneLeft, wanted[ChangeLaneRight]);
    CurrentActions_.Set(ChangeLaneRight, wanted[ChangeLaneLeft]);
    CurrentActions_.Set(StandardRunnerAction::Tap, false);
    return CurrentActions_;
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
