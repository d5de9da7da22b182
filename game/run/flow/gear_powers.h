#pragma once
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// Activates the powers of the runner's gear for this run. Each run takes one unit of gear energy, also without gear;
// without energy the gear does nothing.
void ActivateGearPowers(RunnerPawnExtension& runner);

}  // namespace Vantor
