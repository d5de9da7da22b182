#pragma once
#include <functional>

#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::UI {

// A bar fills up, and the number beside it jumps to the new level. `show` gets the filled part, from 0 to 1.
Routine ReachLevel(Ref<Label> number, int level, std::function<void(float)> show);

}  // namespace Vantor::UI
