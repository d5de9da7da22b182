#include "game/gear/stat.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"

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
  const auto found = std::ranges::find(LevelValues, level, &StatLevel::Level);
  if (found != LevelValues.end()) return found->Value;
  LogWarning(LevelValues.empty()
                 ? "Levels Values list is Empty, no level to find in stat " + Id
                 : Format("Level in level list not found, trying to find level {0} in stat {1}", level, Id));
  return -1;
}

void Stat::SetValue(int level, float value) {
  if (!IsUpgradeable) MainValue = value;
  const auto found = std::ranges::find(LevelValues, level, &StatLevel::Level);
  if (IsUpgradeable && found != LevelValues.end()) found->Value = value;
}

void Stat::AdjustMaxLevel(int maxLevel) {
  const auto before = static_cast<int>(LevelValues.size());
  LevelValues.resize(static_cast<std::size_t>(maxLevel));
  for (int i = before; i < maxLevel; ++i) LevelValues[static_cast<std::size_t>(i)].Level = i + 1;
}

void Stat::AdjustMaxLevel(const std::vector<StatLevel>& levelsToInsertFirst, int maxLevel) {
  if (levelsToInsertFirst.empty() || maxLevel == 0) return AdjustMaxLevel(maxLevel);
  if (std::ssize(LevelValues) == maxLevel) return;
  std::vector<StatLevel> levels = levelsToInsertFirst;
  const auto add = [&](float value) { levels.push_back({static_cast<int>(levels.size()) + 1, value}); };
  for (const StatLevel& level : LevelValues) add(level.Value);
  while (std::ssize(levels) < maxLevel) add(0);
  LevelValues = std::move(levels);
}

}  // namespace Vantor::GearSystem
