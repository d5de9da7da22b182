#pragma once
#include "engine/input/keyboard.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::UI {

// The Enter key presses this button: the first of the screen that came up last, or what a lesson lights up.
class PressedByEnter final : public Component {
 public:
  static void Describe(TypeBuilder<PressedByEnter>&) {}
  void OnUpdate() override {
    if (!keyboard->WasPressed(Key::Enter) && !keyboard->WasPressed(Key::NumpadEnter)) return;
    const Menu* const screen = Owner().FindInParents<Menu>();  // null: a notice that lies above all of them
    auto& button = *Owner().Find<Button>();
    if (!button.IsInteractable() || (screen && menuFocus->First() != screen)) return;
    if (std::exchange(pressedIn_, Time::Frame()) != Time::Frame()) button.Click();
  }

 private:
  inline static constinit std::uint64_t pressedIn_ = ~0ull;  // frame
};

}  // namespace Vantor::UI
