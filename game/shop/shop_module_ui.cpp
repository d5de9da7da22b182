/*
 * Displays the wares of one category as cards and sells them. Refresh passes the result of
 * FilterItems to BuildItems, and subclasses can replace either step. Cards are wired up by Listen,
 * so a click reaches OnItemClicked and from there AttemptPurchase, which refreshes the shelf
 * again. Wares are passed around as pointers into the store, so lists are fetched anew for each
 * use and not kept; what lasts is the id on each card.
 */
#include "game/shop/shop_module_ui.h"

#include <algorithm>

#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/buy.h"
#include "game/ads/watch_video.h"
#include "game/shop/shop_service.h"
#include "game/shop/shop_user_data_manager.h"
#include "game/shop/store_items.h"

namespace Vantor::Shop {

void ShopModuleUI::CriteriaBasedCreation::Describe(TypeBuilder<CriteriaBasedCreation>& type) {
  type.Field("FromPriority", &CriteriaBasedCreation::FromPriority)
      .Field("ToPriority", &CriteriaBasedCreation::ToPriority)
      .Field("ItemTemplate", &CriteriaBasedCreation::ItemTemplate)
      .Field("ItemsContainer", &CriteriaBasedCreation::ItemsContainer);
}

void ShopModuleUI::Describe(TypeBuilder<ShopModuleUI>& type) {
  type.Field("Category", &ShopModuleUI::Category_)
      .Field("ItemsContainer", &ShopModuleUI::ItemsContainer_)
      .Field("ItemTemplate", &ShopModuleUI::ItemTemplate_)
      .Field("CriteriaBasedCreationList", &ShopModuleUI::CriteriaBasedCreationList_);
}

ShopService& ShopModuleUI::Service() { return Services().Resolve<ShopService>(); }

// ---- displayed wares ----

void ShopModuleUI::SortItemsByPriority(Wares& wares) {
  // The id settles equal priorities. The sort is not stable, so without it such wares could change
  // places between two calls.
  std::ranges::sort(wares, {},
                    [](const Ware* ware) { return std::pair(PriorityOf(*ware), std::string_view(ware->Id)); });
}

ShopModuleUI::Wares ShopModuleUI::OfCategory() const {
  Wares wares;
  for (const Ware& ware : Service().Purchaser().Store().Wares())
    if (ware.Category == Category_) wares.push_back(&ware);
  SortItemsByPriority(wares);
  return wares;
}

// Wares for videos are not shown to players who get no videos, such as children. An owned gem pass stays visible,
// because its gems are claimed on its card.
bool ShopModuleUI::IsOnTheShelf(const Ware& ware) {
  // An empty optional is never greater than 0, so a free ware without the property does not count
  // as one for videos.
  const bool isForVideos = IsItFree(ware) && TryGetIntProperty(ware, ShopConstants::AdditionalAdsRequired) > 0;
  // The exception for the gem pass lifts only the purchase limit; its ware must still meet the
  // schedule and the other conditions.
  return ValidateSchedule(ware) && ShopService::IsOfUse(ware) &&
         (!isForVideos || Ads::MayOfferVideo(ShopPurchaser::VideoPlace)) &&
         (!ShopUserDataManager::HasReachedMaxPurchases(ware) || Service().GivesGemPass(ware));
}

ShopModuleUI::Wares ShopModuleUI::FilterItems() {
  Wares wares = OfCategory();
  std::erase_if(wares, [](const Ware* ware) { return !IsOnTheShelf(*ware); });
  return wares;
}

void ShopModuleUI::Refresh() { BuildItems(FilterItems()); }

bool ShopModuleUI::HasFreeWare() const {
  return std::ranges::any_of(OfCategory(), [](const Ware* ware) { return Service().IsWaiting(*ware); });
}

// A ware without a priority belongs to no range.
ShopModuleUI::CardPlan ShopModuleUI::PlanFor(const Ware& ware) const {
  const auto priority = TryGetIntProperty(ware, ShopConstants::AdditionalPropertyPriority);
  // Both ends belong to the range and the first match wins: with ranges 1 to 10 and 10 to 20,
  // priority 10 goes to the first.
  const auto other = std::ranges::find_if(CriteriaBasedCreationList_, [&](const CriteriaBasedCreation& range) {
    return priority && range.FromPriority <= *priority && *priority <= range.ToPriority;
  });
  if (other == CriteriaBasedCreationList_.end()) return {ItemTemplate_.Get(), ItemsContainer_.Get()};
  return {other->ItemTemplate.Get(), other->ItemsContainer.Get()};
}

// Cards are only made anew when there are others. Otherwise those of wares that are gone are hidden.
void ShopModuleUI::BuildItems(const Wares& all) {
  // Copied, because wares that cannot be placed are taken out before the comparison with the
  // existing cards.
  Wares wares = all;
  std::erase_if(wares, [this](const Ware* ware) {  // a missing template costs only its own wares
    const auto [pattern, container] = PlanFor(*ware);
    if (pattern && container) return false;
    LogError("The ware " + ware->Id + " has no card or no place in the shop", this);
    return true;
  });
  const auto show = [](ShopItemUI& card, const Ware& ware) {
    card.Init(ware, ShopUserDataManager::GetCooldownRemainingTime(ware));
  };
  const auto idOn = [](const Ref<ShopItemUI>& card) { return card->WareId(); };
  // With cards for A, B and C, the wares A and C reuse the cards and hide B, while A and D rebuild
  // them all. An empty list also passes this test, so every card is hidden and none destroyed.
  if (std::ranges::all_of(wares, [&](const Ware* ware) { return std::ranges::count(items_, ware->Id, idOn) > 0; })) {
    for (const Ref<ShopItemUI>& card : items_) {
      const auto ware = std::ranges::find(wares, card->WareId(), &Ware::Id);
      card->Owner().SetActive(ware != wares.end());
      if (ware != wares.end()) show(*card, **ware);
    }
    return;
  }
  // Clears the containers of the ranges too, since cards may lie in any of them. Everything in
  // them goes, including authored samples, and items_ must be emptied along with them.
  ItemsContainer_->DestroyChildren();
  for (const CriteriaBasedCreation& other : CriteriaBasedCreationList_) other.ItemsContainer->DestroyChildren();
  items_.clear();
  for (const Ware* ware : wares) {
    const auto [pattern, container] = PlanFor(*ware);
    items_.push_back(&PartOf<ShopItemUI>(Instantiate(*pattern, container)));
    // Connected before the card is filled, because filling it can start the countdown that ends in
    // OnNoLongerSold.
    Listen(*items_.back());
    show(*items_.back(), *ware);
  }
}

void ShopModuleUI::Listen(ShopItemUI& item) {
  item.OnClick.Add(this, [this](ShopItemUI& clicked) { OnItemClicked(clicked); });
  item.OnDropInfoRequested.Add(this, [this](ShopItemUI& asked) { OnDropInfoRequested(asked); });
  // The ware has left its schedule by then, so a refresh filters it out.
  item.OnNoLongerSold.Add(this, &ShopModuleUI::Refresh);
}

// ---- buying ----

Task<bool> ShopModuleUI::AttemptPurchase(Ref<ShopItemUI> item, std::function<void()> remember) {
  ShopPurchaser& purchaser = Service().Purchaser();
  // Looked up by id at the time of the click. A ware that has left the store or reached its limit
  // since the card was drawn ends the attempt without a purchase.
  const Ware* const ware = purchaser.Store().Find(item->WareId());
  if (!ware || ShopUserDataManager::HasReachedMaxPurchases(*ware)) co_return false;
  const bool isBought = co_await purchaser.PurchaseBy(item, {.WareId = ware->Id, .Remember = std::move(remember)},
                                                      MissingMoney{texts->Find("Misc_NotEnoughCurrencies")});
  // The card may have been destroyed during the wait, in which case the reference is null and the
  // shelf is left alone. Refresh comes after the last use of the card, as it may destroy it.
  if (item) Refresh();  // even without a purchase, a watched video changes the card
  co_return isBought;
}

}  // namespace Vantor::Shop
