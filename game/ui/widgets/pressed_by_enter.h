#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Marks a golden button: while the player has framed nothing else, Enter presses it. See ChoosingFrame.
struct PressedByEnter final : Component {
  static void Describe(TypeBuilder<PressedByEnter>&) {}
};

}  // namespace Vantor::UI
