#pragma once
#include "engine/math/vector.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class RunnerPawn;
}

namespace Vantor {

// Splash damage of a drop to guards and obstacles around the landing. Needs a PlayerDamageComponent on the runner.
struct SlamDownHelper {
  static void DoSlamSplash(const RunnerPawn& runner, Vec3 origin);
};

}  // namespace Vantor
