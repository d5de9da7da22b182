#pragma once
#include "game/ui/widgets/ignores_haste.h"

namespace Vantor::UI {

// Marks a button that costs something while this is enabled: nothing is paid in haste, and the frame of the keys goes
// there by itself only if the button is golden. SetPrice adds it; in data it marks videos, which cost time, their
// cross, which costs the reward, and a run that begins where other buttons have been. See ChoosingFrame.
class HasPrice : public IgnoresHaste {
 public:
  static void Describe(TypeBuilder<HasPrice>&) {}
};

}  // namespace Vantor::UI
