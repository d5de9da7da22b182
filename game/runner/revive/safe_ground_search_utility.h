#pragma once
#include "engine/math/vector.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawn;

// Where a runner may get up again.
struct SafeGroundSearchUtility {
  // The first place ahead on the runner's lane with ground around it, no obstacle and no hole soon after. The place of
  // the fall if the search distance of ReviveSettings has none.
  static Vec3 FindSafeReviveLocation(const RunnerPawn& runner);
};

}  // namespace Ostrel::Nembra::RunnerMode
