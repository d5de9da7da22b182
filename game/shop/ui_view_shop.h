#pragma once
#include "game/ui/framework/ui_view.h"

namespace Vantor::Shop {

// The shop's screen. Who leaves without having bought anything may see an advertisement.
class UI_ViewShop final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewShop>& type);

 private:
  void HandleHideCompleted() override;
};

}  // namespace Vantor::Shop
