#pragma once
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// Activates the powers of the runner's gear for this run, for one unit of gear energy. Without energy the gear does
// nothing, and without gear no energy is taken.
void ActivateGearPowers(RunnerPawnExtension& runner);

}  // namespace Vantor
