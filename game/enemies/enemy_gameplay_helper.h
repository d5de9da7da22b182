#pragma once
#include <functional>
#include <initializer_list>
#include <string>

#include "engine/math/vector.h"
#include "game/enemies/enemy.h"

namespace Vantor::Enemies {

// Effects of powers on guards.
struct EnemyGameplayHelper {
  using DestroyAction = std::function<void(IEnemy& enemy, Damage damage)>;

  // Removes all projectiles and deals lethal damage with these tags to each guard in a box 30 m wide, from half of
  // `depth` behind the origin to one and a half times `depth` ahead. If `destroy` is given, it is called for each guard
  // instead. Depth is in metres; 0 counts as 999.
  static void DestroyEnemiesInZone(Vec3 origin, Vec3 forward, Quat rotation, float depth,
                                   const DestroyAction& destroy = {}, std::initializer_list<int> tags = {});
  // Without its digits, and with this number at the end: "Guard 3" becomes "Guard 12".
  static std::string WithNumber(std::string text, int newNumber);
  static void DebugLog(const std::string& text);  // only builds with VNT_DEBUG_ENEMY_SPAWNING write it
  static void CreatePowerPickupFromEnemy(IEnemy& enemy, int pickupPowerID) { enemy.LeavePowerPickup(pickupPowerID); }
};

}  // namespace Vantor::Enemies
