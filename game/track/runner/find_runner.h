#pragma once
#include "framework/objects/service_locator.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

// Null before the run and after its scene was unloaded.
inline IRunnerPawn* FindRunner() { return ServiceLocator::Find<IRunnerPawn>(); }

}  // namespace Ostrel::Nembra::RunnerMode
