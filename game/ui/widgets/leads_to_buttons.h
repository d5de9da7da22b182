#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Is enabled on the chosen card of a list whose buttons lie below the list: down leads the frame of the keys from the
// card to them, however long the list is. See ChoosingFrame.
struct LeadsToButtons final : Component {
  static void Describe(TypeBuilder<LeadsToButtons>&) {}
};

}  // namespace Vantor::UI
