#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Marks a card or sign that only says what it is when it is pressed. While there are buttons on it, the frame of the
// keys goes to these, and first to the widest. See ChoosingFrame.
struct OnlyExplains final : Component {
  static void Describe(TypeBuilder<OnlyExplains>&) {}
};

}  // namespace Vantor::UI
