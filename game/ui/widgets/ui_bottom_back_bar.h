#pragma once
#include "engine/objects/component.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace engine {
class Button;
}  // namespace engine

namespace Vantor::UI {

// Lets the back key press the back button.
class UI_BottomBackBar final : public Component {
 public:
  static void Describe(TypeBuilder<UI_BottomBackBar>& type);
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Press();

  Ref<Menu> screen_;  // the screen that this component is on
  Ref<Button> BackButton_;
};

}  // namespace Vantor::UI
