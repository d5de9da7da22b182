#pragma once
#include <string>
#include <vector>

#include "game/characters/character_instance.h"

namespace services {
struct Ware;
}

namespace Vantor::Characters {

// What somebody of that level brings into a run, with what pet, talents and the account's level add.
struct RunnerFacts {
  RunnerFacts(const CharacterConfig& runner, int level);
  int Hearts, ScoreMultiplier;
};

// Something that a level gives, as it is shown.
struct LevelGain {
  std::string Icon;  // address of the sprite
  std::string Title, Description;  // in the player's language
  bool IsPerk = false;
};
std::vector<LevelGain> GainsOf(const CharacterConfig& runner, int level);  // perks, traits, a place for gear

// How the player comes by a runner whom he does not have. Neither: not yet.
struct WayToRunner {
  const services::Ware* Ware = nullptr;
  int Level = 0;  // of the account, among whose gifts he is
};
WayToRunner FindWayTo(std::string_view runnerId);

}  // namespace Vantor::Characters
