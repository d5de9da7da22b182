#pragma once
#include "engine/math/vector.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawn;

// Where a runner may get up again.
struct SafeGroundSearchUtility {
  // The first place ahead on its lane, as far as the revive settings say, with ground around it, nothing in the way and
  // no hole soon after; where it fell when there is none.
  static Vec3 FindSafeReviveLocation(const RunnerPawn& runner);
};

}  // namespace Ostrel::Nembra::RunnerMode
