#pragma once
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// What the runner wears lends its powers to one run, for one unit of gear energy. Without energy it runs as it is, and
// without gear it takes none.
void ActivateGearPowers(RunnerPawnExtension& runner);

}  // namespace Vantor
