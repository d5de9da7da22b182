#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyHealthBar;

// Settings for the danger level and for guards, the same for all runs.
struct EnemyGameplaySettings final : public DataAsset {
  static void Describe(TypeBuilder<EnemyGameplaySettings>& type);

  int DangerIncreaseForHeartLoss = 1;  // stars
  float DefaultDangerIncreaseForPass = 1;  // stars; for guards without their own value
  // Seconds until the first star fades, the second and so on. The highest danger level is one less than there are
  // entries: the last one is not used.
  std::vector<float> SecondsToDrain;

  // Range in metres ahead of the runner in which guards are placed.
  float MinDistanceAheadToInstantiate = 50, MaxDistanceAheadToInstantiate = 100;
  // Factors for the number of guards on roads with one lane, two and so on; by default 1.
  std::vector<float> SpawnDensityMultipliers;
  float MaxKnockbackDistance = 150;  // metres between the desired and the actual landing point
  float MaxKnockbackDistancePastSameLaneTarget = 20;  // the same for landings in the guard's own lane
  Ref<EnemyHealthBar> HealthBarPrefab;
};

}  // namespace Vantor::Enemies
