#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyHealthBar;

// Danger and guards of any run.
struct EnemyGameplaySettings final : public DataAsset {
  static void Describe(TypeBuilder<EnemyGameplaySettings>& type);

  int DangerIncreaseForHeartLoss = 1;  // stars
  float DefaultDangerIncreaseForPass = 1;  // stars, for a guard that was passed and has no number of its own
  std::vector<float> SecondsToDrain;  // until the first star goes out, the second …: there are as many stars

  float MinDistanceAheadToInstantiate = 50, MaxDistanceAheadToInstantiate = 100;  // metres, where guards are put
  std::vector<float> SpawnDensityMultipliers;  // times as many guards where the road has one lane, two …; else 1
  float MaxKnockbackDistance = 150;  // metres ahead of where it should land
  float MaxKnockbackDistancePastSameLaneTarget = 20;  // the same, if it is to stay in its lane
  Ref<EnemyHealthBar> HealthBarPrefab;  // may be missing
};

}  // namespace Vantor::Enemies
