#pragma once
#include "engine/errors/errors.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Tools {

// For commands that need a runner. The console prints the error.
inline RunnerPawnExtension& TheRunner() {
  if (RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn()) return *runner;
  throw NotFound("No instantiated runner pawn.");
}

}  // namespace Vantor::Tools
