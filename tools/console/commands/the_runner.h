#pragma once
#include "engine/errors/errors.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Tools {

inline const char* WhyNoRunner() {
  return ServiceLocator::Find<IRunnerPawn>() ? "No instantiated runner pawn." : "No registered IRunnerPawn.";
}

// For commands that need a runner. The console prints the error.
inline RunnerPawnExtension& TheRunner() {
  if (RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn()) return *runner;
  throw NotFound(WhyNoRunner());
}

}  // namespace Vantor::Tools
