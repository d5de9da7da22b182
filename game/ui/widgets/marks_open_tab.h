#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Stands on what a tab shows while its page is open. Up and down lead the frame of the keys to the open tab of a row.
struct MarksOpenTab final : Component {
  static void Describe(TypeBuilder<MarksOpenTab>&) {}
};

}  // namespace Vantor::UI
