#pragma once
#include "engine/math/vector.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class RunnerPawn;
}

namespace Vantor {

// What a drop does to those around the place where it lands, if the runner has a PlayerDamageComponent.
struct SlamDownHelper {
  static void DoSlamSplash(const RunnerPawn& runner, Vec3 origin);
};

}  // namespace Vantor
