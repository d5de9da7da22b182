#pragma once
#include "game/runner/runner_pawn_actions.h"

namespace Ostrel::Nembra::RunnerMode {

// Asks for fixed actions in one frame, on top of what the player does.
class RunnerPawnActionController final : public IController<BasePawnActions> {
 public:
  explicit RunnerPawnActionController(RunnerPawnActions actions) : Actions_(std::move(actions)) {}
  explicit RunnerPawnActionController(StandardRunnerAction action) { Actions_.Set(action); }

  bool Finished() const override { return true; }
  RunnerPawnActions& Think(float) override { return Actions_; }
  const RunnerPawnActions& Actions() const { return Actions_; }

 private:
  RunnerPawnActions Actions_;
};

}  // namespace Ostrel::Nembra::RunnerMode
