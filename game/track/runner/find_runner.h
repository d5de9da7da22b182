#pragma once
#include "framework/objects/service_locator.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

// Null while there is none: before the run, and when its scene goes.
inline IRunnerPawn* FindRunner() { return ServiceLocator::Find<IRunnerPawn>(); }

}  // namespace Ostrel::Nembra::RunnerMode
