#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// The Enter key presses this button, as a tap in its middle would: the first of the screen that came up last, or what a
// lesson lights up.
class PressedByEnter final : public Component {
 public:
  static void Describe(TypeBuilder<PressedByEnter>&) {}
  void OnUpdate() override;

 private:
  bool IsSeen() const;  // not out of sight, nor below something else, nor still about to appear
};

}  // namespace Vantor::UI
