#pragma once
#include "engine/data/asset_link.h"
#include "engine/ui/canvas_group.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::Shop {

// The shop's screen. A player who leaves without a purchase may see an advertisement.
class UI_ViewShop final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewShop>& type);
  void OnCreate() override;
  void OnEnable() override { StartRoutine(FadeInContent()); }

 private:
  Routine FadeInContent();
  void OnBackPressed() override;
  void HandleHideCompleted() override;

  Ref<CanvasGroup> ContentCanvasGroup_;  // the shelves with their wares
  Ref<SceneObject> DropInfoPopup_;
  AssetLink<SceneObject> DebugTools_;  // for developers; not part of a player's build
};

}  // namespace Vantor::Shop
