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

// A figure of a piece of the older generation: one number, or one for each level.
struct Stat {
  std::string Id, Name;
  bool HideStat = false;
  Ref<Sprite> StatIcon;
  bool IsUpgradeable = false;  // one for each level
  float MainValue = 1;  // else this one
  std::vector<StatLevel> LevelValues;  // levels from 1 on

  static void Describe(TypeBuilder<Stat>& type);
  std::string GetDisplayName() const { return Name.empty() ? "STAT" : Name; }
  float GetValue(int level) const;  // -1, with a warning, for a level that it does not know
  void SetValue(int level, float value);  // of a level that it knows
  void AdjustMaxLevel(int maxLevel);  // new levels begin with 1
};

}  // namespace Vantor::GearSystem
