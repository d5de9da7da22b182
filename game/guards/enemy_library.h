#pragma once
#include <vector>

#include "framework/collections/weighted_alias_table.h"
#include "game/guards/enemy_config.h"
#include "game/track/experiences/experience.h"
#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackSegment;
}

namespace Vantor::Enemies {

// The kinds of guards to spawn, by tier.
class WeightedEnemyLibraryAsset final : public DataAsset {
 public:
  struct WeightedConfig final : IWeightedWrapper<Ref<EnemyConfig>> {
    static void Describe(TypeBuilder<WeightedConfig>& type);
    Ref<EnemyConfig> Value() const override { return ConfigAsset; }
    int Weight() const override { return Weight_; }

    Ref<EnemyConfig> ConfigAsset;

   private:
    int Weight_ = 1;  // chance relative to the others of the tier; 0: never
  };
  struct Tier {
    std::vector<WeightedConfig> Enemies;

    static void Describe(TypeBuilder<Tier>& type) { type.Field("Enemies", &Tier::Enemies); }
  };

  static void Describe(TypeBuilder<WeightedEnemyLibraryAsset>& type) {
    type.Field("EnemiesByTier", &WeightedEnemyLibraryAsset::EnemiesByTier, "EnemiesByChevron", "EnemiesByStar");
  }
  void CheckContent(const Reader& reader) const;

  // Uses the nearest tier if this one does not exist. Null if the tier is empty.
  Ref<EnemyConfig> SelectNextEnemy(int tier, IRandomNumberGenerator& random) const;
  bool HasNoEnemies() const;  // true for libraries that keep a road free of guards

  std::vector<Tier> EnemiesByTier;
};

// The number and kinds of guards on a road. Budgets are points for 256 metres of road; each guard costs its
// SpawnBudgetCost.
struct EnemyDifficultyExtension final : IOrchestratorExtensionData {
  struct EnemyDangerDifficulty {
    int EnemyTier = 1;  // tier in the library
    int EnemyBudget256 = 1;

    static void Describe(TypeBuilder<EnemyDangerDifficulty>& type);
  };
  struct DistanceEntry {
    float Meters = 0;  // distance run from which on this entry applies
    int BaseEnemyBudget256 = 0;  // added to the budget of the danger level
    Ref<WeightedEnemyLibraryAsset> LibraryOverride;  // null: the default

    static void Describe(TypeBuilder<DistanceEntry>& type);
  };

  static void Describe(TypeBuilder<EnemyDifficultyExtension>& type);
  // That of the road, which may be null. Without one, the danger level alone decides how many guards come.
  static const EnemyDifficultyExtension& Of(const Ref<TrackOrchestratorConfiguration>& road);
  EnemyDangerDifficulty GetEnemySettings(int dangerLevel) const;  // levels beyond the last entry use the last one
  // Distances before the first entry use the first one. Without entries nothing is added.
  const DistanceEntry& GetDistanceEntryAt(float distance) const;
  int GetBaseBudget(float distance) const;  // without the budget of the danger level
  Ref<WeightedEnemyLibraryAsset> GetEnemyLibraryAt(float distance) const;

  Ref<WeightedEnemyLibraryAsset> DefaultEnemyLibraryAsset;
  std::vector<EnemyDangerDifficulty> DangerLevels;  // index 0: no stars
  float FirstSpawnDistanceMeters = 100;  // distance run in metres
  std::vector<DistanceEntry> DistanceSettings;  // sorted by distance
};

// Gives an experience its own guards.
struct EnemyExperienceExtension final : IExperienceExtension {
  static void Describe(TypeBuilder<EnemyExperienceExtension>& type);
  static const EnemyExperienceExtension* Of(const TrackSegment& segment);  // null if the segment's experience has none

  int DangerLevelIncreaseOnEnter = 0;  // stars added to the danger level
  Ref<WeightedEnemyLibraryAsset> EnemyLibrary;  // null: the library of the road
};

}  // namespace Vantor::Enemies
