#pragma once
#include <string>
#include <vector>

#include "game/characters/character_instance.h"

namespace services {
struct Ware;
}

namespace Vantor::Characters {

// What a runner has at one level.
struct RunnerFacts {
  RunnerFacts(const CharacterConfig& runner, int level);
  int Hearts = 1;  // without those from pet and talents
  int ScoreMultiplier;  // including pet, talents and account level
};

// A reward of a level, ready for display.
struct LevelGain {
  std::string Icon;  // address of the sprite
  std::string Title, Description;  // in the player's language
  ItemPtr Perk;  // the item of the perk card; null for a trait
};
std::vector<LevelGain> GainsOf(const CharacterConfig& runner, int level);  // perks, then traits

// How the player can get a runner: by buying the ware, or as a reward of an account level. If neither is set, there is
// no way yet.
struct WayToRunner {
  const services::Ware* Ware = nullptr;
  int Level = 0;  // account level that rewards the runner
};
WayToRunner FindWayTo(std::string_view runnerId);

}  // namespace Vantor::Characters
