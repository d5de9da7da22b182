#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor {

// How hard a runner strikes, before powers.
class PlayerDamageSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PlayerDamageSettings>& type);

  // Hit points that a guard loses.
  int DefaultTouchDamage = 0;  // 0: a touch hurts the runner alone
  int DefaultSlidingDamage = 0;
  int DefaultSlamDownDamage = 0;  // to whom a drop lands on
  int DefaultSlamDownSplashDamage = 0;  // to those around
  int DefaultLaneChangeDamage = 0;
  float DefaultSlamDownSplashRadius = 0;  // metres around the landing
  bool DefaultFastFallDestroysObstacles = false;  // that it lands on
  bool DefaultSlamDownSplashDestroysObstacles = false;  // those around

  // Damage tags.
  std::vector<std::string> TouchDamageTags;  // also of lane changes
  std::vector<std::string> SlidingDamageTags{"knockback"}, SlamDownDamageTags{"knockback"},
      SlamDownSplashDamageTags{"knockback"};
};

}  // namespace Vantor
