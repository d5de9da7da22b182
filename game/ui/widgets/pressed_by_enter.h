#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Marks what Enter presses while the player has framed nothing else: mostly a golden button. See ChoosingFrame.
struct PressedByEnter final : Component {
  static void Describe(TypeBuilder<PressedByEnter>&) {}
};

}  // namespace Vantor::UI
