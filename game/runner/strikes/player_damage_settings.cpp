/*
 * Ties the fields of the damage settings to the names under which they are described as data.
 * PlayerDamageComponent copies the numbers and switches into game variables once, when it is
 * created, but looks up the tag lists at each strike.
 */
#include "game/runner/strikes/player_damage_settings.h"

namespace Vantor {

void PlayerDamageSettings::Describe(TypeBuilder<PlayerDamageSettings>& type) {
  using Self = PlayerDamageSettings;
  // The names are plain strings, so renaming a member does not change them.
  type.Field("DefaultTouchDamage", &Self::DefaultTouchDamage)
      .Field("DefaultSlidingDamage", &Self::DefaultSlidingDamage)
      .Field("DefaultSlamDownDamage", &Self::DefaultSlamDownDamage)
      .Field("DefaultSlamDownSplashDamage", &Self::DefaultSlamDownSplashDamage)
      .Field("DefaultLaneChangeDamage", &Self::DefaultLaneChangeDamage)
      .Field("DefaultSlamDownSplashRadius", &Self::DefaultSlamDownSplashRadius)
      .Field("DefaultFastFallDestroysObstacles", &Self::DefaultFastFallDestroysObstacles)
      .Field("DefaultSlamDownSplashDestroysObstacles", &Self::DefaultSlamDownSplashDestroysObstacles)
      .Field("TouchDamageTags", &Self::TouchDamageTags)
      .Field("SlidingDamageTags", &Self::SlidingDamageTags)
      .Field("SlamDownDamageTags", &Self::SlamDownDamageTags)
      .Field("SlamDownSplashDamageTags", &Self::SlamDownSplashDamageTags);
}

}  // namespace Vantor
