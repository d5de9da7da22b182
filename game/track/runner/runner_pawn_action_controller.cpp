/*
 * Finds out at run time whether a runner accepts controllers, passes on the caller's share in the
 * controller if so, and throws InvalidCast otherwise.
 */
#include "game/track/runner/runner_pawn_action_controller.h"

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerPawnActionController::PushTo(IRunnerPawn& pawn, std::shared_ptr<RunnerPawnActionController> controller) {
  auto* steered = dynamic_cast<IControllable<BasePawnActions>*>(&pawn);
  if (!steered) throw InvalidCast("This runner takes no controllers.");
  steered->PushController(std::move(controller));
}

}  // namespace Ostrel::Nembra::RunnerMode
