#pragma once
#include "engine/math/vector.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawn;

// The first place ahead on the runner's lane with ground around it, no obstacle and no hole soon after. The runner's own
// place if the search distance of ReviveSettings has none.
Vec3 FindClearGround(const RunnerPawn& runner);

}  // namespace Ostrel::Nembra::RunnerMode
