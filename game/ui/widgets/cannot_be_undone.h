#pragma once
#include "game/ui/widgets/ignores_haste.h"

namespace Vantor::UI {

// Marks a button that costs something, or does what cannot be taken back, while this is enabled: no press in haste
// reaches it, and the frame of the keys goes there by itself only if it is golden. SetPrice adds it; in data it marks
// videos, which cost time, their cross, which costs the reward, a run that begins where other buttons have been, and
// the like. See HastyPresses.
class CannotBeUndone : public IgnoresHaste {
 public:
  static void Describe(TypeBuilder<CannotBeUndone>&) {}
};

}  // namespace Vantor::UI
