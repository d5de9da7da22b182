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

  // Hit points that a guard loses.
  int DefaultTouchDamage = 0;  // 0: a touch hurts only the runner
  int DefaultSlidingDamage = 0;
  int DefaultSlamDownDamage = 0;  // to the guard below a drop
  int DefaultSlamDownSplashDamage = 0;  // to guards around
  int DefaultLaneChangeDamage = 0;
  float DefaultSlamDownSplashRadius = 0;  // metres around the landing
  bool DefaultFastFallDestroysObstacles = false;  // below a drop
  bool DefaultSlamDownSplashDestroysObstacles = false;  // around it

  // Damage tags.
  std::vector<std::string> TouchDamageTags;  // also for lane changes
  std::vector<std::string> SlidingDamageTags{"knockback"}, SlamDownDamageTags{"knockback"},
      SlamDownSplashDamageTags{"knockback"};
};

}  // namespace Vantor
