#include "game/ui/widgets/ui_bottom_back_bar.h"

#include "engine/input/keyboard.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"
#include "framework/menus/menu.h"

namespace Vantor::UI {

void UI_BottomBackBar::Describe(TypeBuilder<UI_BottomBackBar>& type) {
  type.Field("BackButton", &UI_BottomBackBar::BackButton_);
}
void UI_BottomBackBar::OnUpdate() {
  if (!BackButton_ || !keyboard || !keyboard->BackPressed()) return;
  const auto* screen = Owner().FindInParents<Menu>();
  if (!screen || screen->HasFocus()) BackButton_->Clicked();  // else the key is for the popup above
}

}  // namespace Vantor::UI
