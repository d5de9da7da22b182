/*
 * Fills a price button's label from a ware and the seconds it still has to wait. Setup keeps the
 * ware's id and the moment it becomes ready, then switches the containers by price, videos, wait
 * and connection. While there is a wait, the timer counts down and ends in Renew, which finds the
 * ware again by its id and runs Setup anew.
 */
#include "game/shop/shop_purchase_widget.h"

#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/price_on_button.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/rewards/rewards_catalog.h"
#include "game/server_clock.h"
#include "game/shop/shop_user_data_manager.h"
#include "services/backend/connection.h"

namespace Vantor::Shop {

using Progression::ServerClock;

void ShopPurchaseWidget::Describe(TypeBuilder<ShopPurchaseWidget>& type) {
  type.Field("CostContainer", &ShopPurchaseWidget::CostContainer_)
      .Field("CostLabel", &ShopPurchaseWidget::CostLabel_)
      .Field("CostIcon", &ShopPurchaseWidget::CostIcon_)
      .Field("FreeContainer", &ShopPurchaseWidget::FreeContainer_)
      .Field("VideosContainer", &ShopPurchaseWidget::VideosContainer_)
      .Field("VideosLabel", &ShopPurchaseWidget::VideosLabel_)
      .Field("TimerContainer", &ShopPurchaseWidget::TimerContainer_)
      .Field("CooldownTimer", &ShopPurchaseWidget::CooldownTimer_)
      .Field("OfflineContainer", &ShopPurchaseWidget::OfflineContainer_);
}

// The label and icon show the first currency of the cost only, while SetPrice gets the whole cost.
// A free ware returns at once, so its button needs no cost label or icon.
void ShopPurchaseWidget::ShowPrice(const Ware& ware) {
  if (!HasCurrencyCost(ware)) return;
  const auto& [currency, price] = ware.Cost.front();
  CostLabel_->SetText(Format("{0:N0}", price));
  CostIcon_->SetSprite(Rewards::RewardsCatalog::Instance().Get(currency).Picture);
  SetPrice(PartOf<Button>(*CostContainer_), ware.Cost);
}

void ShopPurchaseWidget::Renew() {
  const Ware* const ware = Services().Resolve<StoreSystem>().Find(wareId_);
  if (ware) Setup(*ware, readyAt_ - ServerClock::CurrentTime());
}

void ShopPurchaseWidget::Setup(const Ware& ware, std::int64_t rest) {
  wareId_ = ware.Id;
  readyAt_ = ServerClock::CurrentTime() + rest;
  const bool isClosed = !Services().Resolve<Connection>().Online() ||
                        CustomMetaData::CustomMetaDataSystem::Instance()->ShopRecord().IsInDoubt();
  // Videos still to be watched: 3 required and 1 watched give 2. The result can be negative if
  // more were watched than required, so the tests below compare with 0 instead of testing for
  // equality.
  const int videos = HasCurrencyCost(ware) ? 0
                                           : TryGetIntProperty(ware, ShopConstants::AdditionalAdsRequired).value_or(0) -
                                                 ShopUserDataManager::GetAdViewCount(ware.Id);
  const bool isSold = !isClosed && rest <= 0;

  ShowPrice(ware);
  if (VideosLabel_) VideosLabel_->SetText(Format("{0}", videos));
  // Exactly one of the five conditions below holds. A running wait beats a closed shop, and a
  // closed shop beats price, videos and "free".
  ShowPart(CostContainer_, isSold && HasCurrencyCost(ware));
  ShowPart(VideosContainer_, isSold && videos > 0);
  ShowPart(FreeContainer_, isSold && IsItFree(ware) && videos <= 0);
  ShowPart(TimerContainer_, rest > 0);
  ShowPart(OfflineContainer_, isClosed && rest <= 0);
  if (rest > 0) CooldownTimer_->CountDown(rest, this, &ShopPurchaseWidget::Renew);
}

}  // namespace Vantor::Shop
