#include "game/runner/runner_game_lifetime.h"

#include "game/track/runner/find_runner.h"

namespace Vantor {

ActivePowers* IRunnerGameLifetime::ActivePowers() {
  const IRunnerPawn* const runner = FindRunner();
  return runner ? runner->ActivePowers() : nullptr;
}

}  // namespace Vantor
