#pragma once
#include "game/enemies/spawn_point.h"

namespace Vantor::Enemies {

// What the run's camera can see of the road. The spawning of guards depends on it.
struct ClearView {
  // Length of road before the place from which a guard there is visible, not hidden by an obstacle, wall, bend or gift.
  static float MetersInSight(const SpawnPoint& place);
  // Whether a gift lies along `way` from the place. A runner coming from there would not see a guard behind the gift.
  static bool IsBehindGift(Vec3 place, Vec3 way);
  // Whether a guard of this height is large enough in the picture and not hidden. True if there is no camera.
  static bool Shows(Vec3 place, float height);
};

}  // namespace Vantor::Enemies
