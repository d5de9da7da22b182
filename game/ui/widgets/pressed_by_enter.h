#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Marks the golden button of a screen, on which the frame of the keys begins. See ChoosingFrame.
struct PressedByEnter final : Component {
  static void Describe(TypeBuilder<PressedByEnter>&) {}
};

// Marks a button that costs something: the frame begins on it only if it is golden.
struct CostsSomething : Component {};

}  // namespace Vantor::UI
