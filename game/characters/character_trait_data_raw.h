#pragma once
#include <string>

#include "game/names.h"

namespace Vantor::Characters {

// One trait of the runners, as the backend's table has it.
struct CharacterTraitDataRaw {
  std::string title, description;  // keys of texts
  std::string icon;  // address of its sprite
};

}  // namespace Vantor::Characters
