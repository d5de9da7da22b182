#pragma once
#include <string>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::Characters {

// One trait of the runners, as live data has it. Pets have the same.
struct CharacterTraitDataRaw {
  std::string name;
  std::string title, description;  // keys of texts
  std::string power;  // what it does: the name of a row of the powers table
  std::string icon;  // address of its sprite
  bool disabled = false;

  static void Describe(TypeBuilder<CharacterTraitDataRaw>& type);
};

}  // namespace Vantor::Characters
