/*
 * Lets the close button do the same as the back action: both run OnBackPressed, which raises
 * CloseButtonClicked and leaves the rest to its listeners, as nothing here hides the view.
 */
#include "samples/older/hub/view_blocked_vorhold.h"

namespace Vantor::UI {

void ViewBlockedVorhold::Describe(TypeBuilder<ViewBlockedVorhold>& type) {
  type.Base<UIView>()
      .Field("CloseButton", &ViewBlockedVorhold::CloseButton_)
      .Field("Reward", &ViewBlockedVorhold::Reward_)
      .Field("RewardInfoText", &ViewBlockedVorhold::RewardInfoText_)
      .Field("CloseButtonClicked", &ViewBlockedVorhold::CloseButtonClicked);
}

void ViewBlockedVorhold::OnCreate() {
  UIView::OnCreate();
  CloseButton_->Clicked.Add(this, &ViewBlockedVorhold::OnBackPressed);
}

}  // namespace Vantor::UI
