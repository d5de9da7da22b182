#include "game/shop/offers_module_ui.h"

#include <algorithm>

#include "game/shop/shop_user_data_manager.h"

namespace Vantor::Shop {

void OffersModuleUI::Describe(TypeBuilder<OffersModuleUI>& type) {
  type.Base<ShopModuleUI>().Field("Offer", &OffersModuleUI::Offer_).Field("NextOffers", &OffersModuleUI::NextOffers_);
}

static std::size_t PlaceOf(std::size_t count) {  // of the current offer
  return std::min<std::size_t>(std::max(0, ShopUserDataManager::Data().CurrentOfferIndex), count - 1);
}

void OffersModuleUI::BuildItems(const Wares& wares) {
  if (wares.empty()) return;
  const std::size_t place = PlaceOf(wares.size());
  const Ware& offer = *wares[place];
  Offer_->Init(offer, std::max(ShopUserDataManager::GetCooldownRemainingTime(offer),
                               ShopUserDataManager::GetCooldownRemainingTime(ShopConstants::OffersCooldownId)));
  for (std::size_t i = 0; i < NextOffers_.size(); ++i) {
    const Ware& next = *wares[(place + i + 1) % wares.size()];
    NextOffers_[i]->Setup(next.Reward);
  }
}

void OffersModuleUI::OnItemClicked(ShopItemUI& item) {
  const Wares wares = OfCategory();
  const Ware& offer = *wares[PlaceOf(wares.size())];
  const int next = static_cast<int>((PlaceOf(wares.size()) + 1) % wares.size());
  Analytics::StoreOfferProgressionEvent claimed;
  claimed.OfferType = offer.Category;
  claimed.Step = next;
  claimed.Claimed = true;
  claimed.OfferId = offer.Id;
  claimed.RewardType = offer.Name;
  claimed.CurrencySpent = offer.Cost.empty() ? 0 : static_cast<double>(offer.Cost.front().second);
  Advance(&item, next, claimed);
}

Task<> OffersModuleUI::Advance(Ref<ShopItemUI> item, int next, Analytics::StoreOfferProgressionEvent claimed) {
  const bool bought = co_await AttemptPurchase(item, [next] {
    ShopUserDataManager::Data().CurrentOfferIndex = next;
    ShopUserDataManager::StartCooldown(ShopConstants::OffersCooldownId, RemoteConfig::OffersDurationSec);
  });
  if (bought) claimed.LogEvent();
}

}  // namespace Vantor::Shop
