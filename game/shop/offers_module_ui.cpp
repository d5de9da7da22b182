/*
 * Shows one offer of a category together with previews of those that follow. The stored
 * CurrentOfferIndex is a place in the whole sorted category, and PlaceFrom moves on from there to
 * an offer that can be bought. A click works out the following place, and Advance hands it to the
 * purchase, which stores it along with a cooldown shared by all offers.
 */
#include "game/shop/offers_module_ui.h"

#include <algorithm>

#include "game/shop/shop_user_data_manager.h"

namespace Vantor::Shop {

void OffersModuleUI::Describe(TypeBuilder<OffersModuleUI>& type) {
  type.Base<ShopModuleUI>().Field("Offer", &OffersModuleUI::Offer_).Field("NextOffers", &OffersModuleUI::NextOffers_);
}

void OffersModuleUI::OnCreate() {
  Listen(*Offer_);
  // The previews have no card of their own, so the hints for their elements go through the card of
  // the current offer.
  for (const auto& next : NextOffers_) next->OnElementClicked.Add(Offer_.Get(), &ShopItemUI::Explain);
}

// The first ware from index `start` on, round the end of the list, that can be bought now.
std::size_t OffersModuleUI::PlaceFrom(std::size_t start, const Wares& wares) {
  // The remainder wraps the search: with 4 wares and start 3, the places 3, 0, 1 and 2 are tried.
  for (std::size_t i = 0; i < wares.size(); ++i) {
    const std::size_t place = (start + i) % wares.size();
    if (IsOnTheShelf(*wares[place])) return place;
  }
  return start % wares.size();
}
std::size_t OffersModuleUI::CurrentPlace(const Wares& wares) {
  const std::size_t stored = std::max(0, ShopUserDataManager::Data().CurrentOfferIndex);
  return PlaceFrom(std::min(stored, wares.size() - 1), wares);  // the list may have become shorter
}

// Empty without an offer that can be bought now.
OffersModuleUI::Wares OffersModuleUI::FilterItems() {
  // The shelf's own filter only decides whether there is anything to show. The full list is
  // returned, since the stored index would point at other wares in a shortened one.
  return ShopModuleUI::FilterItems().empty() ? Wares() : OfCategory();
}

void OffersModuleUI::BuildItems(const Wares& wares) {
  Offer_->Owner().SetActive(!wares.empty());
  if (wares.empty()) return;
  std::size_t place = CurrentPlace(wares);
  const Ware& offer = *wares[place];
  // The longer wait counts: with 600 seconds left for the ware and 3600 for the series, the card
  // gets 3600.
  Offer_->Init(offer, std::max(ShopUserDataManager::GetCooldownRemainingTime(offer),
                               ShopUserDataManager::GetCooldownRemainingTime(ShopConstants::OffersCooldownId)));
  for (const auto& next : NextOffers_) {
    place = PlaceFrom(place + 1, wares);
    ShopItemUI::ShowContents(*wares[place], *next);
  }
}

void OffersModuleUI::OnItemClicked(ShopItemUI& item) {
  const Wares wares = OfCategory();
  const std::size_t place = CurrentPlace(wares);
  const Ware& offer = *wares[place];
  const int next = static_cast<int>(PlaceFrom(place + 1, wares));
  // The event copies what it needs now, because `offer` points into the store and may not outlast
  // the purchase.
  Analytics::StoreOfferProgressionEvent claimed;
  claimed.OfferType = offer.Category;
  claimed.Step = next;
  claimed.Claimed = true;
  claimed.OfferId = offer.Id;
  claimed.RewardType = offer.Name;
  claimed.CurrencySpent = PriceOf(offer);
  Advance(&item, next, claimed);
}

Task<> OffersModuleUI::Advance(Ref<ShopItemUI> item, int next, Analytics::StoreOfferProgressionEvent claimed) {
  // `next` is captured by value, as the callback may run after a wait. When AttemptPurchase gives
  // up early, index and cooldown stay untouched.
  const bool bought = co_await AttemptPurchase(item, [next] {
    ShopUserDataManager::Data().CurrentOfferIndex = next;
    ShopUserDataManager::StartCooldown(ShopConstants::OffersCooldownId, RemoteConfig::OffersDurationSec);
  });
  if (bought) claimed.LogEvent();
}

}  // namespace Vantor::Shop
