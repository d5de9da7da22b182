/*
 * Wraps a single action in a new controller and pushes it onto a pawn.
 */
#include "game/runner/input/runner_pawn_action_controller.h"

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerPawnActionController::PushTo(IRunnerPawn& pawn, StandardRunnerAction action) {
  // IRunnerPawn alone doesn't promise control, so the concrete pawn is asked; otherwise nothing is
  // pushed.
  auto* steered = dynamic_cast<IControllable<BasePawnActions>*>(&pawn);
  if (!steered) throw InvalidCast("This runner takes no controllers.");
  RunnerPawnActions actions;
  actions.Set(action);
  steered->PushController(std::make_shared<RunnerPawnActionController>(actions));
}

}  // namespace Ostrel::Nembra::RunnerMode
