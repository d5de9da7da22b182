#pragma once
#include "engine/objects/component.h"
#include "engine/ui/button.h"
#include "game/names.h"

namespace Vantor::UI {

// The Enter key presses this button, as a tap in its middle would: the first of the screen that came up last, or what a
// lesson lights up. In a popup the arrow keys may have chosen another one.
class PressedByEnter final : public Component {
 public:
  static void Describe(TypeBuilder<PressedByEnter>&) {}
  void OnUpdate() override;

  static bool KeyWasPressed();
  static bool IsSeen(const Button& button);  // not out of sight, nor below something else, nor still about to appear
  static void PressIfEnter(Button& button);
  static void Forget();  // when the game ends: the next one counts its frames anew
};

}  // namespace Vantor::UI
