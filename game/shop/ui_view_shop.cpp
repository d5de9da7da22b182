/*
 * Refreshes the store's offers when the screen is created, hides the content for a few frames
 * whenever it is enabled and then fades it in, and asks for an interstitial once the screen has
 * been hidden without a recorded purchase.
 */
#include "game/shop/ui_view_shop.h"

#include "engine/tweens/tween.h"
#include "framework/objects/service_locator.h"
#include "game/ads/applovin_initializer.h"
#include "game/platform/developer.h"
#include "game/shop/shop_service.h"

namespace Vantor::Shop {

void UI_ViewShop::Describe(TypeBuilder<UI_ViewShop>& type) {
  type.Base<UIView>()
      .Field("ContentCanvasGroup", &UI_ViewShop::ContentCanvasGroup_)
      .Field("DropInfoPopup", &UI_ViewShop::DropInfoPopup_)
      .Field("DebugTools", &UI_ViewShop::DebugTools_);
}

void UI_ViewShop::OnCreate() {
  UIView::OnCreate();
  // Reloads offers that have started or ended since.
  if (auto* const shop = ServiceLocator::Find<ShopService>()) shop->Purchaser().Store().RefreshIfReachable();
  if (!IsDeveloper()) return;
  if (auto* const tools = DebugTools_.LoadNow()) Instantiate(*tools, &Owner());
}

Routine UI_ViewShop::FadeInContent() {
  ContentCanvasGroup_->SetAlpha(0);
  for (int frame = 0; frame < 3; ++frame) co_await NextFrame();  // the shelves find their places meanwhile
  // Unscaled, so the content still appears while the game's time is slowed or stopped.
  FadeTo(*ContentCanvasGroup_, 1, 0.2f).SetEase(Ease::OutCubic).SetUnscaled();
}

void UI_ViewShop::OnBackPressed() {
  // An open popup uses up the press; the next one reaches the base class.
  if (DropInfoPopup_->ActiveItself()) return DropInfoPopup_->SetActive(false);
  UIView::OnBackPressed();
}

void UI_ViewShop::HandleHideCompleted() {
  UIView::HandleHideCompleted();
  if (Destroyed()) return;  // the game is being closed
  const auto* const shop = ServiceLocator::Find<ShopService>();
  auto* const videos = Ads::Find();
  // Without the shop service nobody can tell whether something was bought, so no advertisement is
  // requested then.
  if (shop && videos && !shop->Purchaser().HasPerformedPurchase) videos->ShowInterstitial("AdPlacement_StoreExit");
}

}  // namespace Vantor::Shop
