#pragma once
#include "engine/math/vector.h"
#include "game/names.h"

namespace Vantor {

// Where a fallen runner gets up again.
struct SafeGroundSearchUtility {
  // The nearest place for guards ahead, within the search distances of ReviveSettings. Removes what stands there.
  static Vec3 FindSafeReviveLocation(Vec3 searchOrigin);
  static void KillAnyHazardsAtPoint(Vec3 point);
};

}  // namespace Vantor
