/*
 * Switches the gem pass card between offering the pass, letting the player claim and making him
 * wait. Whenever the ShopItemUI beside it has been set up, Setup reads the state from ShopService
 * and picks the containers, the text and the timers. A claim and the end of either countdown lead
 * to Renew, which repeats Setup, or refreshes the store once there is no pass.
 */
#include "game/shop/gem_pass_widget.h"

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/rewards/rewards_processor.h"
#include "game/shop/shop_service.h"
#include "game/ui/popups/try.h"

namespace Vantor::Shop {

void GemPassWidget::Describe(TypeBuilder<GemPassWidget>& type) {
  type.Field("Description", &GemPassWidget::Description_)
      .Field("PurchaseContainer", &GemPassWidget::PurchaseContainer_)
      .Field("ClaimAvailableContainer", &GemPassWidget::ClaimAvailableContainer_)
      .Field("ClaimedContainer", &GemPassWidget::ClaimedContainer_)
      .Field("DailyTimer", &GemPassWidget::DailyTimer_)
      .Field("TotalTimer", &GemPassWidget::TotalTimer_);
}

static ShopService& Service() { return Services().Resolve<ShopService>(); }

void GemPassWidget::OnCreate() {
  PartOf<ShopItemUI>(Owner()).OnSetupComplete.Add(this, [this](const Ware& ware) { Setup(ware); });
  PartOf<Button>(*ClaimAvailableContainer_).Clicked.Add(this, [this] { Claim(); });
}

void GemPassWidget::Renew() {
  StoreSystem& store = Service().Purchaser().Store();
  if (!Service().HasGemPass()) return void(store.Refresh());  // the pass has just ended and is for sale again
  // The ware is looked up by the card's id each time, because pointers to wares hold only until
  // the next purchase. If it is gone, the card stays as it is.
  if (const Ware* const ware = store.Find(PartOf<ShopItemUI>(Owner()).WareId())) Setup(*ware);
}

void GemPassWidget::Setup(const Ware& ware) {
  const ShopService& shop = Service();
  const bool owned = shop.HasGemPass(), due = shop.CanClaimGemPass();
  if (owned) PurchaseContainer_->SetActive(false);
  ClaimAvailableContainer_->SetActive(due);
  ClaimedContainer_->SetActive(owned && !due);
  TotalTimer_->Owner().SetActive(owned);
  Description_->Owner().SetActive(!owned);
  if (!owned) {
    const auto gems = [](std::int64_t amount) { return Format("<sprite=\"icons/gem\">x{0}", amount); };
    // value1 is what the ware gives at once, value2 what each claim gives: a ware with 500 gems
    // and an interval amount of 50 yield x500 and x50.
    const std::string text =
        Replace(texts->Find("GemPass_Text"), "<value1>", gems(AmountOf(ware.Reward.Always, ShopConstants::Gems)));
    return Description_->SetText(Replace(text, "<value2>", gems(shop.GemPassIntervalAmount)));
  }
  TotalTimer_->CountDown(shop.GetTimespanUntilGemPassExpiration(), this, &GemPassWidget::Renew,
                         texts->Find("Misc_Remaining") + ": ");
  // While gems are due there is nothing to wait for, so the daily countdown starts only after the
  // claim.
  if (!due) DailyTimer_->CountDown(shop.GetTimespanUntilGemPassClaim(), this, &GemPassWidget::Renew);
}

Task<> GemPassWidget::Claim() {
  ShopService& shop = Service();
  // The state may have changed since the button was shown, so a tap that comes too late ends here.
  if (!shop.CanClaimGemPass()) co_return;
  const Amounts gems{{ShopConstants::Gems, shop.GemPassIntervalAmount}};
  auto& rewards = Services().Resolve<Rewards::RewardsProcessor>();
  co_await UI::Try(*this, rewards.Give({.Promised = {.Always = gems},
                                        .Source = Analytics::EconomyTransactionSource::Shop,
                                        .From = ClaimAvailableContainer_},
                                       shop.ClaimGemPass()));
  // Runs after the wait, so that Setup reads the state that the claim has left.
  Renew();
}

}  // namespace Vantor::Shop
