#pragma once
#include <functional>
#include <initializer_list>

#include "engine/math/vector.h"
#include "game/enemies/enemy.h"

namespace Vantor::Enemies {

// What powers do to guards.
struct EnemyGameplayHelper {
  using DestroyAction = std::function<void(IEnemy& enemy, Damage damage)>;

  // Ends all shots ahead of the origin and deals a deadly hit with these tags to each guard there, or does with it what
  // the action says. A depth of 0 reaches as far as there is road.
  static void DestroyEnemiesInZone(Vec3 origin, Vec3 forward, Quat rotation, float depth,
                                   const DestroyAction& destroy = {}, std::initializer_list<int> tags = {});
  static void CreatePowerPickupFromEnemy(IEnemy& enemy, int pickupPowerID) { enemy.LeavePowerPickup(pickupPowerID); }
};

}  // namespace Vantor::Enemies
