/*
 * Fills the card of one ware and reports what the player does with it. Init may run many times on
 * the same card, for the same ware or another, so each step also undoes what the previous ware
 * left behind. The card itself buys nothing: clicks, requests for the odds and the end of the sale
 * go out as events, which a ShopModuleUI answers.
 */
#include "game/shop/shop_item_ui.h"

#include "engine/data/assets.h"
#include "engine/text/format.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/rewards/kinds_of_rewards.h"
#include "game/rewards/rewards_catalog.h"
#include "game/shop/shop_user_data_manager.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/sprites_loading_extensions.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Shop {

void ShopItemUI::Describe(TypeBuilder<ShopItemUI>& type) {
  type.Field("BuyButtons", &ShopItemUI::BuyButtons_)
      .Field("DropInfoButton", &ShopItemUI::DropInfoButton_)
      .Field("NameLabel", &ShopItemUI::NameLabel_)
      .Field("BackgroundArt", &ShopItemUI::BackgroundArt_)
      .Field("BackgroundContainer", &ShopItemUI::BackgroundContainer_)
      .Field("RewardsPreview", &ShopItemUI::RewardsPreview_)
      .Field("BestValueTag", &ShopItemUI::BestValueTag_)
      .Field("MostPopularTag", &ShopItemUI::MostPopularTag_)
      .Field("LimitContainer", &ShopItemUI::LimitContainer_)
      .Field("LimitLabel", &ShopItemUI::LimitLabel_)
      .Field("ExpiryTimer", &ShopItemUI::ExpiryTimer_);
}

void ShopItemUI::OnCreate() {
  for (const Ref<Button>& buys : BuyButtons_) buys->Clicked.Add(this, [this] { OnClick(*this); });
  if (DropInfoButton_) DropInfoButton_->Clicked.Add(this, [this] { OnDropInfoRequested(*this); });
  RewardsPreview_->OnElementClicked.Add(this, &ShopItemUI::Explain);
}

void ShopItemUI::Init(const Ware& ware, std::int64_t cooldownRemainingTime) {
  // Set first, because ShowToLessons builds its id from it and listeners to OnSetupComplete ask
  // for WareId.
  wareId_ = ware.Id;
  NameLabel_->SetText(Rewards::RewardsCatalog::Instance().Get(Rewards::RewardIdOf(ware)).Name);
  ShowContents(ware, *RewardsPreview_);
  ShowBackground(ware);

  if (DropInfoButton_) DropInfoButton_->Owner().SetActive(Rewards::IsDrawn(ware.Reward));
  ShowPart(BestValueTag_, TryGetBoolProperty(ware, ShopConstants::AdditionalBestValue));
  ShowPart(MostPopularTag_, TryGetBoolProperty(ware, ShopConstants::AdditionalMostPopular));
  // A ware without this property gets limit 0, which hides the container. With a limit of 3 and
  // one purchase made, the label reads 1/3.
  const int limit = TryGetIntProperty(ware, ShopConstants::AdditionalMaxPurchases).value_or(0);
  ShowPart(LimitContainer_, limit > 0);
  if (LimitLabel_) LimitLabel_->SetText(Format("{0}/{1}", ShopUserDataManager::GetPurchasesCount(ware.Id), limit));

  // With 59 seconds left the countdown runs for 60 and then calls ReportEnd, upon which the shelf
  // refreshes itself. Nothing is counted down at 0 or below.
  const std::int64_t left = GetRemainingTime(ware);
  if (ExpiryTimer_) {
    ExpiryTimer_->Owner().SetActive(left > 0);
    // The ware's end is the last second in which it is sold.
    if (left > 0) ExpiryTimer_->CountDown(left + 1, this, &ShopItemUI::ReportEnd);
  }
  // The price part is set up before OnSetupComplete is raised, so that a listener such as
  // GemPassWidget can still hide parts of the card.
  PartOf<ShopPurchaseWidget>(Owner()).Setup(ware, cooldownRemainingTime);
  ShowToLessons();
  OnSetupComplete(ware);
}

void ShopItemUI::ShowContents(const Ware& ware, Rewards::RewardsPreviewWidget& preview) {
  const auto picture = [&](const char* key) { return TryGetStringProperty(ware, key).value_or(""); };
  preview.Setup(ware.Reward, Rewards::RewardIdOf(ware), picture(ShopConstants::Icon),
                picture(ShopConstants::AdditionalKeyArt));
}

// Lessons find the price button of a ware by this id, whichever button is shown.
void ShopItemUI::ShowToLessons() const {
  const std::string id = "ShopButton_" + wareId_;
  for (const Ref<Button>& buys : BuyButtons_) {
    // A target from an earlier Init is used again, and set up anew only if the card now shows
    // another ware.
    auto* target = buys->Owner().Find<FTUE::FTUEDynamicButtonActionTarget>();
    if (!target) target = &buys->Owner().Add<FTUE::FTUEDynamicButtonActionTarget>();
    if (target->Id() != id) target->Setup(id, true);
  }
}

void ShopItemUI::Explain(const std::string& id, SceneObject& element) {
  // Both lookups are dereferenced at once, so the card must lie within a UIView that has a
  // UI_Tooltip among its children.
  Rewards::Explain(id, element, *Owner().FindInParents<UI::UIView>()->Owner().FindInChildren<UI::UI_Tooltip>());
}

void ShopItemUI::ShowBackground(const Ware& ware) {
  if (BackgroundArt_) {
    const auto art = TryGetStringProperty(ware, ShopConstants::AdditionalBackgroundArt);
    BackgroundArt_->Owner().SetActive(art.has_value());
    if (art) UI::SpritesLoadingExtensions::LoadAsSprite(*art, *BackgroundArt_);
  }
  if (!BackgroundContainer_) return;
  // Emptied before anything is added, or the backgrounds of repeated calls would pile up.
  BackgroundContainer_->DestroyChildren();
  const auto pattern = TryGetStringProperty(ware, ShopConstants::AdditionalBackgroundPrefab);
  // Null both for a ware that names no background and for a name that is not found; the container
  // then stays empty.
  const auto* const behind = pattern ? assets->Find<SceneObject>(*pattern) : nullptr;
  if (behind) Instantiate(*behind, BackgroundContainer_.Get());
}

}  // namespace Vantor::Shop
