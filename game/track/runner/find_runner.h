#pragma once
#include "framework/objects/service_locator.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

// Null while there is none: before the run, and when its scene goes.
inline IRunnerPawn* FindRunner() {
  const bool exists = ServiceLocator::Exists() && ServiceLocator::Current().Contains<IRunnerPawn>();
  return exists ? &ServiceLocator::Current().Resolve<IRunnerPawn>() : nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
