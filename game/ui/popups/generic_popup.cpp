/*
 * Shows a title, a text and a picture, and keeps the player from dismissing them too early. The
 * background button's interactable state is the lock: a timed routine opens it, and the back key
 * obeys it, too.
 */
#include "game/ui/popups/generic_popup.h"

#include "game/ui/framework/ui_manager.h"

namespace Vantor::UI {

void GenericPopup::Describe(TypeBuilder<GenericPopup>& type) {
  type.Base<UIView>()
      .Field("BackgroundButton", &GenericPopup::BackgroundButton_)
      .Field("TitleText", &GenericPopup::TitleText_)
      .Field("InformationText", &GenericPopup::InformationText_)
      .Field("DismissText", &GenericPopup::DismissText_)
      .Field("Image", &GenericPopup::Image_)
      .Field("TimeToEnableButton", &GenericPopup::TimeToEnableButton_)
      .Operation("CloseOpenPopups", &GenericPopup::CloseOpenPopups);
}

void GenericPopup::OnStart() {
  UIView::OnStart();
  StartRoutine(EnableBackground());
}

// The delay runs once, from OnStart, and in real time. With TimeToEnableButton at 2, a back press
// after 1 second does nothing, while one after 3 seconds closes the popup.
Routine GenericPopup::EnableBackground() {
  BackgroundButton_->SetInteractable(false);
  co_await RealSeconds(TimeToEnableButton_);
  BackgroundButton_->SetInteractable(true);
}

// Only fills in the widgets; showing the popup is up to the UIManager.
void GenericPopup::ShowMessage(std::string title, std::string description, std::string dismiss, Ref<Sprite> image) {
  TitleText_->SetText(std::move(title));
  InformationText_->SetText(std::move(description));
  DismissText_->SetText(std::move(dismiss));
  Image_->SetSprite(image);
}

void GenericPopup::OnBackPressed() {
  if (BackgroundButton_->Interactable()) CloseOpenPopups();
}

// Goes to the manager's overlay views as a whole instead of calling Close for this view.
void GenericPopup::CloseOpenPopups() { Manager().UnstackOverlayViews(); }

}  // namespace Vantor::UI
