/*
 * Looks up the active runner's powers and its default effect for destroyed obstacles, on behalf of
 * the run interface, and gives null as soon as a link on the way is missing.
 */
#include "game/runner/runner_game_lifetime.h"

#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/runner/find_runner.h"

namespace Vantor {

ActivePowers* IRunnerGameLifetime::ActivePowers() {
  const IRunnerPawn* const runner = FindRunner();
  return runner ? runner->ActivePowers() : nullptr;
}

Ref<FX> IRunnerGameLifetime::DestroyObstacleFXPrefab() const {
  const RunnerPawnExtension* const runner = ActivePawn();
  return runner && runner->FXPack ? runner->FXPack->DestroyObstacleDefaultFX : nullptr;
}

}  // namespace Vantor
