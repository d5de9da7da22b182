#pragma once
#include "game/enemies/spawn_point.h"

namespace Vantor::Enemies {

// What the run's camera sees of the road, for whoever puts guards there.
struct ClearView {
  // Metres before the place, from where on nothing hides who stands there: no obstacle, no wall, no bend, no gift.
  static float MetersInSight(const SpawnPoint& place);
  // Whether a gift lies on that way from the place. Who runs towards it from there sees nobody right behind it.
  static bool IsBehindGift(Vec3 place, Vec3 way);
  // Whether somebody so high can be told there now. True without a camera.
  static bool Shows(Vec3 place, float height);
};

}  // namespace Vantor::Enemies
