#pragma once
#include "engine/objects/component.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace engine {
class Button;
}  // namespace engine

namespace Vantor::UI {

// The back key does what the back button does.
class UI_BottomBackBar final : public Component {
 public:
  static void Describe(TypeBuilder<UI_BottomBackBar>& type);
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Press();

  Ref<Menu> screen_;  // that it belongs to
  Ref<Button> BackButton_;
};

}  // namespace Vantor::UI
