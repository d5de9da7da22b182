#include "game/shop/shop_modules_manager.h"

#include <algorithm>
#include <cmath>

#include "engine/tweens/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/shop/drop_info_popup.h"
#include "game/ui/widgets/scroll_position.h"
#include "services/backend/connection.h"

namespace Vantor::Shop {

// ---- a tab ----

void ModuleNavigationButton::Describe(TypeBuilder<ModuleNavigationButton>& type) {
  type.Field("Button", &ModuleNavigationButton::Button_)
      .Field("InactiveImage", &ModuleNavigationButton::InactiveImage_)
      .Field("CallToAction", &ModuleNavigationButton::CallToAction_)
      .Field("LinkedModule", &ModuleNavigationButton::LinkedModule_);
}

void ModuleNavigationButton::OnCreate() {
  ToggleHighlight(false);
  Button_->Clicked.Add(this, [this] { OnClick(); });
}
void ModuleNavigationButton::ToggleHighlight(bool active) { InactiveImage_->SetActive(!active); }
void ModuleNavigationButton::ToggleCallToAction(bool on) { CallToAction_->SetActive(on); }

// ---- all shelves ----

void ShopModulesManager::Describe(TypeBuilder<ShopModulesManager>& type) {
  type.Field("ScrollRect", &ShopModulesManager::ScrollRect_)
      .Field("NavigationButtons", &ShopModulesManager::NavigationButtons_)
      .Field("NavigationHighlight", &ShopModulesManager::NavigationHighlight_)
      .Field("DropInfoPopup", &ShopModulesManager::DropInfoPopup_)
      .Field("Background", &ShopModulesManager::Background_)
      .Field("BackgroundParallaxFactor", &ShopModulesManager::BackgroundParallaxFactor_);
}

void ShopModulesManager::OnCreate() {
  for (const Ref<ModuleNavigationButton> button : NavigationButtons_->FindAllInChildren<ModuleNavigationButton>()) {
    buttons_.push_back(button);
    button->OnClick.Add(this, [this, button] {
      chosen_ = button;
      UpdateNavigationHighlight();
      ScrollToModule(button->LinkedModule());
    });
    button->LinkedModule().OnDropInfoRequested.Add(this,
                                                   [this](ShopItemUI& item) { DropInfoPopup_->Show(item.WareId()); });
  }
  ScrollRect_->Changed.Add(this, [this](Vec2) { OnScrolled(); });
}

// Without a store, as when a tool shows only this screen, the shelves keep their authored samples.
void ShopModulesManager::OnEnable() {
  auto* const store = ServiceLocator::Find<StoreSystem>();
  if (!store) return;
  Services().Resolve<Connection>().OnlineChanged.Add(this, [this](bool) { Refresh(); });
  CustomMetaData::CustomMetaDataSystem::Instance()->ShopRecord().DoubtChanged.Add(this, &ShopModulesManager::Refresh);
  store->Observe(this, &ShopModulesManager::OnStoreChanged);
}
void ShopModulesManager::OnDisable() {
  if (auto* const store = ServiceLocator::Find<StoreSystem>())
    store->StopObserving(this, &ShopModulesManager::OnStoreChanged);
  if (auto* const connection = ServiceLocator::Find<Connection>()) connection->OnlineChanged.RemoveOwner(this);
  if (auto* const records = CustomMetaData::CustomMetaDataSystem::Instance())
    records->ShopRecord().DoubtChanged.RemoveOwner(this);
}

// The shop opens at a free ware, without scrolling there: while the list moves, a quick tap would hit another ware than
// the player aimed at.
void ShopModulesManager::OnStart() {
  const auto free =
      std::ranges::find_if(buttons_, [](const auto& button) { return button->LinkedModule().HasFreeWare(); });
  if (free == buttons_.end() || !ServiceLocator::Find<StoreSystem>()) return;
  Refresh();  // the page has got its width since
  chosen_ = *free;
  ScrollRect_->SetVerticalPosition(GetScrollNormalizedPosition((*free)->LinkedModule()));
  UpdateNavigationHighlight();
  MoveBackground();
}

// A shelf that was hidden for lack of wares stays hidden while the page stands.
void ShopModulesManager::Refresh() {
  if (Services().Resolve<StoreSystem>().Wares().empty()) return;  // they are still being loaded
  for (const Ref<ModuleNavigationButton>& button : buttons_) {
    ShopModuleUI& shelf = button->LinkedModule();
    shelf.Refresh();
    const bool isShown = shelf.HasItems() && shelf.Owner().ActiveItself();
    button->Owner().SetActive(isShown);
    button->ToggleCallToAction(shelf.HasFreeWare());
    shelf.Owner().SetActive(isShown);
  }
  if (auto* const canvas = Owner().FindInParents<Canvas>()) canvas->Refresh();  // updates the positions of the shelves
  UpdateNavigationHighlight();
  MoveBackground();
}

// ---- scrolling ----

float ShopModulesManager::GetScrollNormalizedPosition(const ShopModuleUI& module) const {
  const float above = PartOf<engine::LayoutGroup>(ScrollRect_->Content()->Owner()).Padding().Top;
  return UI::PositionOf(PartOf<RectTransform>(module.Owner()), *ScrollRect_, above);
}

void ShopModulesManager::ScrollToModule(const ShopModuleUI& module) {
  scrolling_.Kill();
  ScrollRect_->StopMovement();
  scrolling_ = ValueTo(
                   *ScrollRect_, [](ScrollView& view) { return view.VerticalPosition(); },
                   [](ScrollView& view, float position) { view.SetVerticalPosition(position); },
                   GetScrollNormalizedPosition(module), 0.4f)
                   .SetEase(Ease::OutExpo)
                   .SetUnscaled();
}

void ShopModulesManager::OnScrolled() {
  const auto isAt = [this](const ShopModuleUI& shelf) {
    return std::abs(ScrollRect_->VerticalPosition() - GetScrollNormalizedPosition(shelf)) < 0.01f;
  };
  if (chosen_ && !scrolling_.Playing() && !isAt(chosen_->LinkedModule())) chosen_ = nullptr;
  UpdateNavigationHighlight();
  MoveBackground();
}

static float TopOf(const ModuleNavigationButton& button) {
  return PartOf<RectTransform>(button.LinkedModule().Owner()).WorldCorners()[1].y;
}

// The tab of the last shelf that begins above the current position or just below it. Of shelves side by side, the
// first.
const ModuleNavigationButton* ShopModulesManager::ButtonInSight() const {
  const float now = ScrollRect_->VerticalPosition();
  const ModuleNavigationButton* seen = nullptr;
  for (const Ref<ModuleNavigationButton>& button : buttons_) {
    if (!button->Owner().ActiveItself()) continue;
    if (seen && now > GetScrollNormalizedPosition(button->LinkedModule()) + 0.05f) break;
    if (!seen || TopOf(*button) < TopOf(*seen) - 1) seen = button.Get();
  }
  return seen;
}

// The chosen tab stays highlighted, because its shelf may lie beside another one or too near to the end to be scrolled
// to the top.
void ShopModulesManager::UpdateNavigationHighlight() {
  const bool isChosen = chosen_ && chosen_->Owner().ActiveItself();
  const ModuleNavigationButton* const marked = isChosen ? chosen_.Get() : ButtonInSight();
  if (marked && !marked->IsSelected()) MoveNavigationHighlight(*marked);
  for (const Ref<ModuleNavigationButton>& button : buttons_) {
    if (button->IsSelected() != (button.Get() == marked)) button->ToggleHighlight(button.Get() == marked);
  }
}

void ShopModulesManager::MoveNavigationHighlight(const ModuleNavigationButton& target) {
  highlighting_.Kill();
  highlighting_ =
      MoveLocalTo(*NavigationHighlight_, 0, target.Owner().LocalPosition().x, 0.1f).SetEase(Ease::Linear).SetUnscaled();
}

// Grows the background by the way that it scrolls, so that it covers the window at both ends.
void ShopModulesManager::MoveBackground() const {
  if (!Background_) return;
  const RectTransform& content = *ScrollRect_->Content();
  const float window = content.Parent()->Height();
  const float way = BackgroundParallaxFactor_ * std::max(0.f, content.Height() - window);
  const float scale = (window + way) / window;
  Background_->Owner().SetLocalScale({scale, scale, 1});
  const float moved = std::clamp(BackgroundParallaxFactor_ * content.AnchoredPosition().y, 0.f, way);
  Background_->SetAnchoredPosition({Background_->AnchoredPosition().x, moved});
}

}  // namespace Vantor::Shop
