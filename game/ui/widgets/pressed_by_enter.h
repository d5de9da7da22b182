#pragma once
#include "engine/objects/component.h"
#include "engine/ui/button.h"
#include "game/names.h"

namespace Vantor::UI {

// Enter, or the lower button of a gamepad, presses this button as a tap in its middle would: the first one of the
// screen that came up last, or the one that a lesson lights up. What the player has framed comes first.
class PressedByEnter final : public Component {
 public:
  static void Describe(TypeBuilder<PressedByEnter>&) {}
  void OnUpdate() override;

  static bool IsPale(const SceneObject& button);  // not faded in yet, or shown as done
  static bool IsSeen(const SceneObject& button);  // whether the button is on the screen, not covered, and faded in
  static bool CanPress(const Button& button);
  static void PressIfEnter(Button& button);
  static bool TakePress();  // true for the one caller in this frame that may press something
  static bool HasJustPressed();
  static bool IsUnused();  // Enter was pressed in this frame, but presses no button; known after the frame's updates
  static void Forget();  // called at the end of the game, since the next game counts frames from 0
};

}  // namespace Vantor::UI
