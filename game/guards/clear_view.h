#pragma once
#include "game/enemies/spawn_point.h"

namespace Vantor::Enemies {

// What the run's camera sees of the road, for whoever puts guards there.
struct ClearView {
  // Metres before the place, from where on nothing hides who stands there: no obstacle, no wall, no bend, no gift.
  static float MetersInSight(const SpawnPoint& place);
  static bool Shows(Vec3 place);  // now; true without a camera
};

}  // namespace Vantor::Enemies
