#pragma once
#include <string>
#include <vector>

#include "engine/ui/sprite.h"
#include "framework/json/map_value.h"
#include "game/names.h"

namespace Vantor::Characters {

struct AbilityLevel {
  int Level = 0;  // level of the runner from which on this applies
  int PowerId = 0;
  std::string Name, Description;
  OrderedMap<std::string, int> Values;  // numbers used in the description
  void AddValue(const std::string& name, int value);  // throws if the name has a value

  static void Describe(TypeBuilder<AbilityLevel>& type);
};

// A special skill of one runner.
struct ExtraAbility {
  int PowerId = 0;
  std::string Name, Description;
  bool DisplayAsMilestone = false;  // whether the runner's page shows it; an active skill is always shown
  Ref<Sprite> Icon;
  std::vector<AbilityLevel> AbilityLevels;

  static void Describe(TypeBuilder<ExtraAbility>& type);
  std::string GetDisplayName() const { return " - " + (Name.empty() ? "New Ability" : Name); }  // for lists in tools
  int GetUnlockLevel() const { return AbilityLevels.empty() ? 0 : AbilityLevels.front().Level; }  // level of the runner
};

}  // namespace Vantor::Characters
