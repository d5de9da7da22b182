#pragma once
#include "engine/input/keyboard.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::UI {

// The Enter key presses this button, unless another screen or popup came up after its own.
class PressedByEnter final : public Component {
 public:
  static void Describe(TypeBuilder<PressedByEnter>&) {}
  void OnUpdate() override {
    const bool isPressed = keyboard->WasPressed(Key::Enter) || keyboard->WasPressed(Key::NumpadEnter);
    const Menu* const screen = Owner().FindInParents<Menu>();  // null: a notice that lies above all of them
    if (isPressed && (!screen || menuFocus->Latest() == screen)) Owner().Find<Button>()->Click();
  }
};

}  // namespace Vantor::UI
