#pragma once
#include <string>
#include <vector>

#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::GearSystem {

struct StatLevel {
  int Level = 0;
  float Value = 1;

  static void Describe(TypeBuilder<StatLevel>& type);
};

// A stat of older gear or of a pet's projectile: one value, or one for each level.
struct Stat {
  std::string Id, Name;
  bool HideStat = false;
  Ref<Sprite> StatIcon;
  bool IsUpgradeable = false;  // true: the value comes from LevelValues; false: from MainValue
  bool IsEditableFromServer = false;  // a mark for authors
  float MainValue = 1;  // used if not upgradeable
  std::vector<StatLevel> LevelValues;  // starts with level 1

  static void Describe(TypeBuilder<Stat>& type);
  std::string GetDisplayName() const { return Name.empty() ? "STAT" : Name; }
  float GetValue(int level) const;  // for an unknown level: logs a warning and returns -1
  void SetValue(int level, float value);  // only for existing levels
  void AdjustMaxLevel(int maxLevel);  // new levels get the value 1
  // The levels of a lower rarity come first, unless there are enough already; new ones get the value 0.
  void AdjustMaxLevel(const std::vector<StatLevel>& levelsToInsertFirst, int maxLevel);
};

}  // namespace Vantor::GearSystem
