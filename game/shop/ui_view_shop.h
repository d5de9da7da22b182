#pragma once
#include "engine/data/asset_link.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Shop {

// The shop's screen. Who leaves without having bought anything may see an advertisement.
class UI_ViewShop final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewShop>& type);
  void OnCreate() override;

 private:
  void OnBackPressed() override;
  void HandleHideCompleted() override;

  Ref<SceneObject> DropInfoPopup_;
  AssetLink<SceneObject> DebugTools_;  // only developers get them, and a player's build has none
};

}  // namespace Vantor::Shop
