#pragma once
#include "engine/input/keyboard.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::UI {

// The Enter key presses this button, unless another screen or popup came up after its own, or a lesson lights up
// something else.
class PressedByEnter final : public Component {
 public:
  static void Describe(TypeBuilder<PressedByEnter>&) {}
  void OnUpdate() override {
    if (!keyboard->WasPressed(Key::Enter) && !keyboard->WasPressed(Key::NumpadEnter)) return;
    const Menu* const screen = Owner().FindInParents<Menu>();  // null: a notice that lies above all of them
    if (std::exchange(pressedIn_, Time::Frame()) != Time::Frame()) pressedOn_ = menuFocus->First();
    if (!screen || pressedOn_ == screen) Owner().Find<Button>()->Click();
  }

 private:
  inline static constinit std::uint64_t pressedIn_ = ~0ull;  // frame
  inline static constinit const Menu* pressedOn_ = nullptr;  // the press may lead to another one in that frame
};

}  // namespace Vantor::UI
