#pragma once
#include "game/names.h"

namespace Vantor::Characters {

// A runner as the player has it.
class CharacterInstance {
 public:
  int Level() const { return 0; }
};

}  // namespace Vantor::Characters
