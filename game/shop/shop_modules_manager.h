#pragma once
#include <vector>

#include "engine/tweens/tween.h"
#include "engine/ui/scroll_view.h"
#include "game/shop/shop_module_ui.h"

namespace Vantor::Shop {

class DropInfoPopup;

// A tab that scrolls to a shelf; highlighted while that shelf is in view.
class ModuleNavigationButton final : public Component {
 public:
  static void Describe(TypeBuilder<ModuleNavigationButton>& type);

  ShopModuleUI& LinkedModule() const { return *LinkedModule_; }
  bool IsSelected() const { return !InactiveImage_->ActiveItself(); }
  void ToggleHighlight(bool active);
  void ToggleCallToAction(bool on);
  Event<> OnClick;

  void OnCreate() override;

 private:
  Ref<Button> Button_;
  Ref<SceneObject> InactiveImage_;  // the tab's ground, which hides the highlight behind it
  Ref<SceneObject> CallToAction_;
  Ref<ShopModuleUI> LinkedModule_;
};

// All shelves of the shop, one below another, and the tabs that scroll to them.
class ShopModulesManager final : public Component {
 public:
  static void Describe(TypeBuilder<ShopModulesManager>& type);

  void Refresh();  // updates all shelves

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;

 private:
  void OnStoreChanged(StoreSystem&) { Refresh(); }
  // Scroll position at which the shelf begins; 1 is the top.
  float GetScrollNormalizedPosition(const ShopModuleUI& module) const;
  void ScrollToModule(const ShopModuleUI& module);
  void OnScrolled();
  const ModuleNavigationButton* ButtonInSight() const;
  void UpdateNavigationHighlight();
  void MoveNavigationHighlight(const ModuleNavigationButton& target);
  void MoveBackground() const;

  Ref<ScrollView> ScrollRect_;
  Ref<SceneObject> NavigationButtons_;
  Ref<SceneObject> NavigationHighlight_;  // lies beside the tabs and behind them, and slides to the highlighted one
  Ref<Shop::DropInfoPopup> DropInfoPopup_;
  Ref<RectTransform> Background_;  // a picture behind the shelves, anchored at the top; may be null
  float BackgroundParallaxFactor_ = 0.2f;  // how fast it scrolls, as a share of the shelves' speed
  std::vector<Ref<ModuleNavigationButton>> buttons_;
  // The tab that was tapped; null once the list has left its shelf.
  Ref<ModuleNavigationButton> chosen_;
  Tween scrolling_, highlighting_;
};

}  // namespace Vantor::Shop
