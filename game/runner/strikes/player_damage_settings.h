#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor {

// The damage of a runner's strikes, before powers.
class PlayerDamageSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PlayerDamageSettings>& type);

  // Hit points that a guard loses by each kind of strike.
  int DefaultTouchDamage = 0;  // 0: a touch hurts only the runner
  int DefaultSlidingDamage = 0;
  int DefaultSlamDownDamage = 0;  // for the guard on which the runner drops
  int DefaultSlamDownSplashDamage = 0;  // for guards near the landing
  int DefaultLaneChangeDamage = 0;
  float DefaultSlamDownSplashRadius = 0;  // metres around the landing
  bool DefaultFastFallDestroysObstacles = false;  // true: breaks the obstacle on which the runner drops
  bool DefaultSlamDownSplashDestroysObstacles = false;  // true: breaks obstacles near the landing

  // Names of the damage tags of each kind of strike.
  std::vector<std::string> TouchDamageTags;  // also used for lane changes
  std::vector<std::string> SlidingDamageTags{"knockback"}, SlamDownDamageTags{"knockback"},
      SlamDownSplashDamageTags{"knockback"};
};

}  // namespace Vantor
