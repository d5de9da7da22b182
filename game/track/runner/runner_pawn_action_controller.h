/*
 * Feeds actions chosen at construction to a runner: PushTo wraps a single action in a new
 * controller and hands it to the pawn, which reads the actions through Think.
 */
#pragma once
#include "game/track/runner/runner_pawn_actions.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

// Adds fixed actions to the player's for one frame.
class RunnerPawnActionController final : public IController<BasePawnActions> {
 public:
  explicit RunnerPawnActionController(StandardRunnerAction action) { Actions_.Set(action); }
  static void PushTo(IRunnerPawn& pawn, std::shared_ptr<RunnerPawnActionController> controller);
  static void PushTo(IRunnerPawn& pawn, StandardRunnerAction action) {
    PushTo(pawn, std::make_shared<RunnerPawnActionController>(action));
  }

  // True from the start, whether or not Think has run.
  bool Finished() const override { return true; }
  // Hands out the member itself, so changes made through the reference stay in Actions_.
  RunnerPawnActions& Think(float) override { return Actions_; }
  const RunnerPawnActions& Actions() const { return Actions_; }

 private:
  RunnerPawnActions Actions_;
};

}  // namespace Ostrel::Nembra::RunnerMode
