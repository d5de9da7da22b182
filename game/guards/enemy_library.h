#pragma once
#include <vector>

#include "framework/collections/weighted_list.h"
#include "game/guards/enemy_config.h"
#include "game/track/experiences/experience.h"
#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackSegment;
}

namespace Vantor::Enemies {

// Which guards come, by tier.
class WeightedEnemyLibraryAsset final : public DataAsset {
 public:
  struct WeightedConfig final : WeightedListElement {
    Ref<EnemyConfig> ConfigAsset;

    static void Describe(TypeBuilder<WeightedConfig>& type);
  };
  struct Tier {
    WeightedList<WeightedConfig> Enemies;

    static void Describe(TypeBuilder<Tier>& type) { type.Field("Enemies", &Tier::Enemies); }
  };

  static void Describe(TypeBuilder<WeightedEnemyLibraryAsset>& type) {
    type.Field("EnemiesByTier", &WeightedEnemyLibraryAsset::EnemiesByTier);
  }
  void CheckContent(const Reader& reader) const;

  // Of that tier, or of the nearest one there is. Null when nobody is in it.
  Ref<EnemyConfig> SelectNextEnemy(int tier, IRandomNumberGenerator& random) const;
  bool HasNoEnemies() const;  // it keeps all guards away

  std::vector<Tier> EnemiesByTier;
};

// How many guards there are on a road, and who. Budgets are points for each 256 metres; a guard costs its
// SpawnBudgetCost.
struct EnemyDifficultyExtension final : IOrchestratorExtensionData {
  struct EnemyDangerDifficulty {
    int EnemyTier = 1;  // of the library
    int EnemyBudget256 = 1;

    static void Describe(TypeBuilder<EnemyDangerDifficulty>& type);
  };
  struct DistanceEntry {
    float Meters = 0;  // of the run, from which on it counts
    int BaseEnemyBudget256 = 0;  // added to that of the danger level
    Ref<WeightedEnemyLibraryAsset> LibraryOverride;  // null: the default

    static void Describe(TypeBuilder<DistanceEntry>& type);
  };

  static void Describe(TypeBuilder<EnemyDifficultyExtension>& type);
  EnemyDangerDifficulty GetEnemySettings(int dangerLevel) const;  // beyond the last one: the last
  const DistanceEntry* GetDistanceEntryAt(float distance) const;  // before the first one: the first. Null without any
  Ref<WeightedEnemyLibraryAsset> GetEnemyLibraryAt(float distance) const;

  Ref<WeightedEnemyLibraryAsset> DefaultEnemyLibraryAsset;
  std::vector<EnemyDangerDifficulty> DangerLevels;  // from no star on
  float FirstSpawnDistanceMeters = 100;  // of the run
  std::vector<DistanceEntry> DistanceSettings;  // the nearest first
};

// An experience with guards of its own.
struct EnemyExperienceExtension final : IExperienceExtension {
  static void Describe(TypeBuilder<EnemyExperienceExtension>& type);
  static const EnemyExperienceExtension* Of(const TrackSegment& segment);  // null when it has none

  int DangerLevelIncreaseOnEnter = 0;  // stars
  Ref<WeightedEnemyLibraryAsset> EnemyLibrary;  // null: the road's
};

}  // namespace Vantor::Enemies
