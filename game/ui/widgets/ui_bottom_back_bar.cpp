/*
 * Turns the BackLeft event of the menu above this component into a click on the back button, for
 * as long as the component is enabled. Without such a menu nothing is registered.
 */
#include "game/ui/widgets/ui_bottom_back_bar.h"

#include "engine/errors/errors.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"

namespace Vantor::UI {

void UI_BottomBackBar::Describe(TypeBuilder<UI_BottomBackBar>& type) {
  type.Field("BackButton", &UI_BottomBackBar::BackButton_);
}

void UI_BottomBackBar::OnEnable() {
  screen_ = Owner().FindInParents<Menu>();
  if (screen_) screen_->BackLeft.Add(this, &UI_BottomBackBar::Press);
}
void UI_BottomBackBar::OnDisable() {
  if (screen_) screen_->BackLeft.Remove(this, &UI_BottomBackBar::Press);
}

void UI_BottomBackBar::Press() {
  // A button without listeners would swallow the press silently, so this throws and names the
  // button's path.
  if (BackButton_->Clicked.Empty()) throw InvalidOperation(BackButton_->Owner().Path() + " leads nowhere");
  BackButton_->Click();
}

}  // namespace Vantor::UI
