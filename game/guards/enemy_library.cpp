/*
 * Answers which guards a road may have and how many, from data assets. EnemyDifficultyExtension
 * turns the danger level into a tier and a budget, and the distance run into an additional budget
 * and a library. WeightedEnemyLibraryAsset then draws a kind of guard from a tier by weight. An
 * experience can bring a library of its own through EnemyExperienceExtension. The lookups clamp
 * their index or fall back to a default, so levels and distances outside the data still get an
 * answer.
 */
#include "game/guards/enemy_library.h"

#include <algorithm>

#include "engine/log/log.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/experiences/base_experience.h"

namespace Vantor::Enemies {
namespace {

bool IsEmpty(const WeightedEnemyLibraryAsset::Tier& tier) { return tier.Enemies.empty(); }

}  // namespace

void WeightedEnemyLibraryAsset::WeightedConfig::Describe(TypeBuilder<WeightedConfig>& type) {
  type.Field("Weight", &WeightedConfig::Weight_).Field("ConfigAsset", &WeightedConfig::ConfigAsset);
}

// Complains about each tier from which no guard can come, unless all tiers are empty. With one
// empty and one filled tier, the empty one is reported, because a level that uses it would get no
// guards.
void WeightedEnemyLibraryAsset::CheckContent(const Reader& reader) const {
  if (HasNoEnemies()) return;  // an empty library is valid, see HasNoEnemies
  for (std::size_t i = 0; i < EnemiesByTier.size(); ++i) {
    // An entry counts only with both a positive weight and a config.
    const auto comes = [](const WeightedConfig& one) { return one.Weight() > 0 && one.ConfigAsset; };
    if (std::ranges::any_of(EnemiesByTier[i].Enemies, comes)) continue;
    reader.Inside("EnemiesByTier").Inside(std::to_string(i)).Complain("this tier never spawns a guard");
  }
}

// Clamps the tier first: with 3 tiers, tier 5 draws from index 2 and tier -1 from index 0. A tier
// whose entries all have weight 0 gives null, just like an empty one, so callers must expect null.
Ref<EnemyConfig> WeightedEnemyLibraryAsset::SelectNextEnemy(int tier, IRandomNumberGenerator& random) const {
  if (EnemiesByTier.empty()) return nullptr;
  const int last = static_cast<int>(EnemiesByTier.size()) - 1;
  std::vector<const WeightedConfig*> enemies;  // without those of weight 0, which a list of equal weights would draw
  for (const WeightedConfig& enemy : EnemiesByTier[std::clamp(tier, 0, last)].Enemies) {
    if (enemy.Weight() > 0) enemies.push_back(&enemy);
  }
  return enemies.empty() ? nullptr : FastWeightedList<Ref<EnemyConfig>>::From(enemies).GetNext(random);
}

// Also true without any tiers, because all_of holds for an empty range.
bool WeightedEnemyLibraryAsset::HasNoEnemies() const { return std::ranges::all_of(EnemiesByTier, IsEmpty); }

void EnemyDifficultyExtension::EnemyDangerDifficulty::Describe(TypeBuilder<EnemyDangerDifficulty>& type) {
  type.Field("EnemyTier", &EnemyDangerDifficulty::EnemyTier, "EnemyStarLevel", "EnemyChevronLevel")
      .Field("EnemyBudget256", &EnemyDangerDifficulty::EnemyBudget256, "EnemyBudget128");
}

void EnemyDifficultyExtension::DistanceEntry::Describe(TypeBuilder<DistanceEntry>& type) {
  type.Field("Meters", &DistanceEntry::Meters)
      .Field("BaseEnemyBudget256", &DistanceEntry::BaseEnemyBudget256)
      .Field("LibraryOverride", &DistanceEntry::LibraryOverride);
}

void EnemyDifficultyExtension::Describe(TypeBuilder<EnemyDifficultyExtension>& type) {
  // The strings after the member are further names for the same field.
  type.Field("DefaultEnemyLibraryAsset", &EnemyDifficultyExtension::DefaultEnemyLibraryAsset, "EnemyLibraryAsset")
      .Field("DangerLevels", &EnemyDifficultyExtension::DangerLevels, "StarLevels", "DistanceLevels")
      .Field("FirstSpawnDistanceMeters", &EnemyDifficultyExtension::FirstSpawnDistanceMeters)
      .Field("DistanceSettings", &EnemyDifficultyExtension::DistanceSettings, "BudgetAtDistance");
}

const EnemyDifficultyExtension& EnemyDifficultyExtension::Of(const Ref<TrackOrchestratorConfiguration>& road) {
  // Built once, on first use, and shared by all roads without their own extension. The budget
  // equals the danger level, so level 0 brings no guards and level 3 gives 3 points for 256
  // metres. Levels above 9 are clamped to 9 by GetEnemySettings.
  static const EnemyDifficultyExtension usual = [] {
    constexpr int Levels = 10;
    EnemyDifficultyExtension guards;
    guards.FirstSpawnDistanceMeters = 0;
    for (int level = 0; level < Levels; ++level) guards.DangerLevels.push_back({.EnemyBudget256 = level});
    return guards;
  }();
  const auto* const own = road ? road->TryGetExtension<EnemyDifficultyExtension>() : nullptr;
  return own ? *own : usual;
}

EnemyDifficultyExtension::EnemyDangerDifficulty EnemyDifficultyExtension::GetEnemySettings(int dangerLevel) const {
  if (!DangerLevels.empty()) return DangerLevels[std::clamp(dangerLevel, 0, static_cast<int>(DangerLevels.size()) - 1)];
  LogWarning("Missing StarLevels for EnemyDifficultyExtension");
  return {.EnemyTier = 0, .EnemyBudget256 = 0};
}

const EnemyDifficultyExtension::DistanceEntry& EnemyDifficultyExtension::GetDistanceEntryAt(float distance) const {
  // Static, because the function returns a reference that must outlive the call.
  static const DistanceEntry none;
  if (DistanceSettings.empty()) return none;
  // Finds the first entry that starts beyond the distance; the one before it applies. With entries
  // at 0, 500 and 1000, a distance of 700 finds 1000 and returns 500, and exactly 500 also returns
  // 500. Past 1000 the search reaches the end, so the last entry is used. This relies on the
  // entries being sorted.
  const auto beyond =
      std::ranges::find_if(DistanceSettings, [=](const auto& entry) { return entry.Meters > distance; });
  return beyond == DistanceSettings.begin() ? *beyond : *std::prev(beyond);
}

int EnemyDifficultyExtension::GetBaseBudget(float distance) const {
  return GetDistanceEntryAt(distance).BaseEnemyBudget256;
}

Ref<WeightedEnemyLibraryAsset> EnemyDifficultyExtension::GetEnemyLibraryAt(float distance) const {
  const Ref<WeightedEnemyLibraryAsset>& own = GetDistanceEntryAt(distance).LibraryOverride;
  return own ? own : DefaultEnemyLibraryAsset;
}

void EnemyExperienceExtension::Describe(TypeBuilder<EnemyExperienceExtension>& type) {
  type.Field("DangerLevelIncreaseOnEnter", &EnemyExperienceExtension::DangerLevelIncreaseOnEnter)
      .Field("EnemyLibrary", &EnemyExperienceExtension::EnemyLibrary);
}

const EnemyExperienceExtension* EnemyExperienceExtension::Of(const TrackSegment& segment) {
  const auto& stretch = segment.Blueprint;
  return stretch && stretch->TrackExperience ? stretch->TrackExperience->TryGetExtension<EnemyExperienceExtension>()
                                             : nullptr;
}

}  // namespace Vantor::Enemies
