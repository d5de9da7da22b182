/*
 * Leads a run through a list of difficulty stages by distance and provides the chaser settings of
 * the present stage. UpdateEnemyStats moves the index and the start of the stage forward together,
 * and GetCurrentChaserStats reads that index.
 */
#include "game/enemies/game_escalation_data.h"

#include "game/fallback_settings_assets.h"

namespace Vantor::Enemies {

EnumNames<HazardDifficultyLevel> NamesOf(HazardDifficultyLevel) {
  static constexpr std::pair<std::string_view, HazardDifficultyLevel> names[] = {
      {"Easy", HazardDifficultyLevel::Easy},
      {"Medium", HazardDifficultyLevel::Medium},
      {"Hard", HazardDifficultyLevel::Hard}};
  return names;
}

void ChaserEnemySettings::Describe(TypeBuilder<ChaserEnemySettings>& type) {
  type.Field("BeginChangeMinDangerLevel", &ChaserEnemySettings::BeginChangeMinDangerLevel)
      .Field("RageModeDangerLevel", &ChaserEnemySettings::RageModeDangerLevel)
      .Field("FollowDistance", &ChaserEnemySettings::FollowDistance)
      .Field("HubPosition", &ChaserEnemySettings::HubPosition);
}

void GameEscalationData::DifficultyEntry::Describe(TypeBuilder<DifficultyEntry>& type) {
  type.Field("Meters", &DifficultyEntry::Meters).Field("ChaserConfig", &DifficultyEntry::ChaserConfig);
}

void GameEscalationData::Describe(TypeBuilder<GameEscalationData>& type) {
  type.Field("DifficultyEntries", &GameEscalationData::DifficultyEntries_)
      .Field("HazardLevelMultiplier", &GameEscalationData::HazardLevelMultiplier)
      .Field("HazardDifficultyLevel", &GameEscalationData::HazardDifficultyLevel)
      .Field("DangerMeterMultiplier", &GameEscalationData::DangerMeterMultiplier)
      .Field("HazardPowerDecrement", &GameEscalationData::HazardPowerDecrement)
      .Field("InitialShieldValue", &GameEscalationData::InitialShieldValue);
}

void GameEscalationData::UpdateEnemyStats(int meters) {
  // The last stage has no end, so its Meters do not matter here. An empty list also leaves at this
  // point.
  if (currentDifficultyIndex_ + 1 >= std::ssize(DifficultyEntries_)) return;
  // Meters is the length of a stage, not a distance from the start: after stages of 100 and 200,
  // the third begins at 300. Each call advances by one stage at most, so a jump across several
  // needs as many calls.
  const int end = stageBeginsAt_ + DifficultyEntries_[currentDifficultyIndex_].Meters;
  if (meters < end) return;
  stageBeginsAt_ = end;
  ++currentDifficultyIndex_;
}

const ChaserEnemySettings& GameEscalationData::GetCurrentChaserStats() const {
  // Static because the function returns a reference to it.
  static constexpr ChaserEnemySettings Usual;
  if (DifficultyEntries_.empty()) return Usual;
  // A stage without its own ChaserConfig uses the fallback asset of that class.
  return FallbackSettingsAssets::Or(DifficultyEntries_[currentDifficultyIndex_].ChaserConfig)->Data;
}

}  // namespace Vantor::Enemies
