#pragma once
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::Characters {

// A special skill of one runner.
class ExtraAbility {
 public:
  int GetUnlockLevel() const { return 0; }  // of the runner
  Ref<Sprite> Icon() const { return nullptr; }
};

}  // namespace Vantor::Characters
