/*
 * Reads and writes the value of a stat, which is either one fixed number or an entry in a list of
 * levels, and fits that list to a highest level.
 */
#include "game/gear/stat.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/gear/level_lists.h"

namespace Vantor::GearSystem {

void StatLevel::Describe(TypeBuilder<StatLevel>& type) {
  type.Field("Level", &StatLevel::Level).Field("Value", &StatLevel::Value);
}

void Stat::Describe(TypeBuilder<Stat>& type) {
  type.Field("Id", &Stat::Id)
      .Field("Name", &Stat::Name)
      .Field("HideStat", &Stat::HideStat)
      .Field("StatIcon", &Stat::StatIcon)
      .Field("IsUpgradeable", &Stat::IsUpgradeable)
      .Field("IsEditableFromServer", &Stat::IsEditableFromServer)
      .Field("MainValue", &Stat::MainValue)
      .Field("LevelValues", &Stat::LevelValues);
}

float Stat::GetValue(int level) const {
  if (!IsUpgradeable) return MainValue;
  // The search goes by the Level field, not by position. With entries for levels 1 and 3,
  // GetValue(3) returns the second entry, while GetValue(2) ends at the warning.
  const auto found = std::ranges::find(LevelValues, level, &StatLevel::Level);
  if (found != LevelValues.end()) return found->Value;
  LogWarning(LevelValues.empty()
                 ? "Levels Values list is Empty, no level to find in stat " + Id
                 : Format("Level in level list not found, trying to find level {0} in stat {1}", level, Id));
  return -1;
}

void Stat::SetValue(int level, float value) {
  if (!IsUpgradeable) MainValue = value;
  // An unknown level changes nothing, because no entry is added here. A stat that is not
  // upgradeable ignores the level.
  const auto found = std::ranges::find(LevelValues, level, &StatLevel::Level);
  if (IsUpgradeable && found != LevelValues.end()) found->Value = value;
}

void Stat::AdjustMaxLevel(int maxLevel) { SetLevelCount(LevelValues, maxLevel); }
void Stat::AdjustMaxLevel(const std::vector<StatLevel>& levelsToInsertFirst, int maxLevel) {
  InsertLevelsFirst(LevelValues, levelsToInsertFirst, maxLevel, {.Value = 0});
}

}  // namespace Vantor::GearSystem
