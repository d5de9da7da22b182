#pragma once
#include <string>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::Characters {

// A trait of runners and pets, as in live data.
struct CharacterTraitDataRaw {
  std::string name;
  std::string title, description;  // localization keys
  std::string power;  // name of its row in the powers table
  std::string icon;  // address of the sprite
  bool disabled = false;
  std::string prerequisites;  // not used

  static void Describe(TypeBuilder<CharacterTraitDataRaw>& type);
};

}  // namespace Vantor::Characters
