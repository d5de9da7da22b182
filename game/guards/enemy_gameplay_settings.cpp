/*
 * Ties the keys of the data asset to the members that hold the danger, placement, knockback and
 * health bar settings of guards.
 */
#include "game/guards/enemy_gameplay_settings.h"

#include "game/guards/enemy_health_bar.h"

namespace Vantor::Enemies {

void EnemyGameplaySettings::Describe(TypeBuilder<EnemyGameplaySettings>& type) {
  using S = EnemyGameplaySettings;
  // The strings are separate from the members' names, so renaming a member leaves them as they
  // are, while data refers to a setting by its string.
  type.Field("DangerIncreaseForHeartLoss", &S::DangerIncreaseForHeartLoss)
      .Field("DefaultDangerIncreaseForPass", &S::DefaultDangerIncreaseForPass)
      .Field("SecondsToDrain", &S::SecondsToDrain)
      .Field("MinDistanceAheadToInstantiate", &S::MinDistanceAheadToInstantiate)
      .Field("MaxDistanceAheadToInstantiate", &S::MaxDistanceAheadToInstantiate)
      .Field("SpawnDensityMultipliers", &S::SpawnDensityMultipliers)
      .Field("MaxKnockbackDistance", &S::MaxKnockbackDistance)
      .Field("MaxKnockbackDistancePastSameLaneTarget", &S::MaxKnockbackDistancePastSameLaneTarget)
      .Field("HealthBarPrefab", &S::HealthBarPrefab);
}

}  // namespace Vantor::Enemies
