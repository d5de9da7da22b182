/*
 * Runs the gem pass and tells which free wares can be taken now. The constructor reads the pass's
 * terms from the catalog; GemPass finds the player's unexpired pass in the inventory, and the two
 * timespans and the claim build on it. ClaimGemPass pays the gems and stores the time of the claim
 * in one change, then raises OnAttentionNeeded. IsWaiting joins the pass with the chest counter,
 * schedule, purchase limit and cooldown.
 */
#include "game/shop/shop_service.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "game/server_clock.h"
#include "game/shop/i_takes_light.h"
#include "game/shop/shop_user_data_manager.h"
#include "services/backend/backend_error.h"

namespace Vantor::Shop {

using Progression::ServerClock;

static ItemPtr FirstPassOf(const std::vector<ItemPtr>& items) {
  const auto found = std::ranges::find_if(
      items, [](const ItemPtr& item) { return item->Category() == ShopConstants::GemPassInventoryCategory; });
  return found == items.end() ? nullptr : *found;
}

ShopService::ShopService(InventorySystem& inventory, StoreSystem& store)
    : inventory_(&inventory), purchaser_(MakeOwned<ShopPurchaser>(store)) {
  const ItemPtr pass = FirstPassOf(inventory.Catalog());
  if (!pass) return;
  const auto number = [&](const char* key) { return ParseNumber<double>(pass->StringProperty(key).value_or("")); };
  const auto days = number("duration_days"), hours = number("claim_interval_hours"),
             gems = number("interval_gems_amount");
  // The terms are taken over together or not at all. Without them the duration stays 0, so a pass
  // ends at the moment it was bought and GemPass doesn't find it.
  if (!days || !hours || !gems) {
    LogError("The gem pass lacks duration_days, claim_interval_hours or interval_gems_amount.");
    return;
  }
  durationDays_ = *days;
  claimIntervalHours_ = *hours;
  GemPassIntervalAmount = static_cast<int>(*gems);
}
const std::string& ShopService::Name() const {
  static const std::string name = "Shop";
  return name;
}

// A ware without "bxp" is of use, and so is every ware while no season is registered to take
// light.
bool ShopService::IsOfUse(const Ware& ware) {
  const std::int64_t* const light = Lookup(ware.Reward.Always, "bxp");
  const auto* const season = ServiceLocator::Find<ITakesLight>();
  return !light || !season || season->TakesLight(*light);
}

bool ShopService::IsWaiting(const Ware& ware) const {
  // Must come before the test for a price: a ware that gives the pass may cost money, but what
  // waits here is the gems of a pass already owned.
  if (GivesGemPass(ware)) return CanClaimGemPass();
  // Of the offers only one is shown at a time.
  if (ware.Category == ShopConstants::MapCategory || ware.Category == ShopConstants::OffersCategory) return false;
  if (HasCurrencyCost(ware) || TryGetIntProperty(ware, ShopConstants::AdditionalAdsRequired).value_or(0) > 0)
    return false;
  if (IsCumulativeChest(ware)) return purchaser_->CumulativeChest().IsFull();
  return ValidateSchedule(ware) && IsOfUse(ware) && !ShopUserDataManager::HasReachedMaxPurchases(ware) &&
         ShopUserDataManager::GetCooldownRemainingTime(ware) <= 0;
}

// A missing property counts as 0, so a pass that was never claimed has 0 as its last claim.
static std::int64_t SecondsOf(const IInventoryItem& pass, const char* property) {
  return static_cast<std::int64_t>(pass.NumericProperty(property).value_or(0));
}
std::int64_t ShopService::EndOf(const IInventoryItem& pass) const {
  return SecondsOf(pass, "owned_since") + static_cast<std::int64_t>(durationDays_ * Progression::SecondsPerDay);
}

// The backend removes an expired pass, but the inventory learns that only with its next refresh. So the end is checked
// here, too.
ItemPtr ShopService::GemPass() const {
  for (const ItemPtr& item : inventory_->Items()) {
    if (item->Category() == ShopConstants::GemPassInventoryCategory && EndOf(*item) > ServerClock::CurrentTime())
      return item;
  }
  return nullptr;
}

// Looks for the pass's catalog id among the ware's certain rewards, so the answer doesn't depend
// on whether the player owns a pass.
bool ShopService::GivesGemPass(const Ware& ware) const {
  const ItemPtr pass = FirstPassOf(inventory_->Catalog());
  return pass && Lookup(ware.Reward.Always, pass->Id());
}

std::int64_t ShopService::GetTimespanUntilGemPassExpiration() const {
  const ItemPtr pass = GemPass();
  return pass ? EndOf(*pass) - ServerClock::CurrentTime() : 0;
}

std::int64_t ShopService::GetTimespanUntilGemPassClaim() const {
  const ItemPtr pass = GemPass();
  // Without a pass this gives 0, which also means "ready". That is why CanClaimGemPass asks for
  // the pass as well.
  if (!pass) return 0;
  // The interval runs from the later of purchase and last claim, so the first gems come one
  // interval after the purchase. Owned since 1000, never claimed, with 24 hours (86400 seconds):
  // the gems are ready at 87400, and at 87000 the result is 400.
  const std::int64_t latest =
      std::max(SecondsOf(*pass, "owned_since"), SecondsOf(*pass, ShopConstants::LastClaimTimeProperty));
  return latest + static_cast<std::int64_t>(claimIntervalHours_ * 3600) - ServerClock::CurrentTime();
}

Task<GrantedReward> ShopService::ClaimGemPass() {
  const ItemPtr pass = GemPass();
  // Has to stand before claims_ is set below, because CanClaimGemPass is false during a claim. The
  // same test turns away a second claim while one is running.
  if (!pass || !CanClaimGemPass()) throw InvalidOperation("There are no gems to take yet");
  const Amounts gems{{ShopConstants::Gems, GemPassIntervalAmount}};
  const auto claimedAt = [&](std::int64_t time) {
    const ItemProperties last{.Numbers = {{ShopConstants::LastClaimTimeProperty, static_cast<double>(time)}}};
    return Entries<ItemProperties>{{pass->InstanceId(), last}};
  };
  // Was holds the claim time that this claim starts from, next to the new one in Updates. If the
  // backend answers Outdated, the caller gets TakenAlready; other errors pass through unchanged.
  Change claim{.Currencies = gems,
               .Updates = claimedAt(ServerClock::CurrentTime()),
               .Was = claimedAt(SecondsOf(*pass, ShopConstants::LastClaimTimeProperty))};
  {
    const Busy busy(claims_);
    try {
      co_await Services().Resolve<NakamaSystem>().Apply(std::move(claim));
    } catch (const services::BackendError& refusal) {
      if (refusal.Status != services::BackendError::Outdated) throw;
      throw services::TakenAlready(refusal.Status, refusal.what());
    }
  }
  // Called after the block above has released claims_. Inside it, ShouldShowCallToAction would
  // give false whatever the time of the next claim.
  OnAttentionNeeded(ShouldShowCallToAction());
  co_return GrantedReward{.Currencies = gems};
}

}  // namespace Vantor::Shop
