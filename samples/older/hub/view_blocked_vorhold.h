#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Says what the Grand Vorhold holds while it is closed.
class ViewBlockedVorhold final : public UIView {
 public:
  static void Describe(TypeBuilder<ViewBlockedVorhold>& type);
  Event<> CloseButtonClicked;

  void OnCreate() override;

 private:
  void OnBackPressed() override { CloseButtonClicked(); }
  Ref<Button> CloseButton_;
  Ref<Image> Reward_;
  Ref<Label> RewardInfoText_;
};

}  // namespace Vantor::UI
