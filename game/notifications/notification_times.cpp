/*
 * Works out in how many seconds notifications of each listed kind are due. The table pairs an id
 * from live data with a function that asks the game's services at the moment of the call, so the
 * times are fresh but the services must be running by then. An empty list means that the kind has
 * nothing to announce.
 */
#include "game/notifications/notification_times.h"

#include <algorithm>

#include "framework/objects/service_locator.h"
#include "game/loot/loot_service.h"
#include "game/quests/daily_quests_service.h"
#include "game/season/battle_pass_service.h"
#include "game/server_clock.h"
#include "game/shop/shop_service.h"
#include "game/shop/shop_user_data_manager.h"

namespace Vantor::Notifications {

using Times = std::vector<std::int64_t>;
static constexpr std::int64_t Day = Progression::SecondsPerDay;

// A time of 0 or less gives an empty list, so nothing is scheduled for the past.
static Times SingleOrEmpty(std::int64_t seconds) { return seconds < 1 ? Times{} : Times{seconds}; }
// A day before the end; at the end if less than a day is left.
static Times BeforeEnd(std::int64_t left) { return SingleOrEmpty(left > Day ? left - Day : left); }

static Times OfEggs() {
  Times times;
  for (const Unlockable& egg : Services().Resolve<UnlockablesSystem>().Slots())
    if (LootHub::LootService::StatusOf(egg) == LootHub::SlotStatus::Unlocking)
      times.push_back(LootHub::LootService::GetRemainingTime(egg));
  // The slots come in their own order, but a provider must return rising times.
  std::ranges::sort(times);
  return times;
}

static const Shop::ShopService* GemPass() {  // null if the player owns no gem pass
  const auto* const shop = ServiceLocator::Find<Shop::ShopService>();
  return shop && shop->HasGemPass() ? shop : nullptr;
}

// Lambdas without captures turn into the plain function pointers that TimeProvider holds; one with
// a capture would not compile here.
static constexpr TimeProvider Providers[] = {
    {"Notification_EggTimer", &OfEggs},
    {"Notification_Quests",
     [] { return SingleOrEmpty(Services().Resolve<Quests::DailyQuestsService>().SecondsToNewDay()); }},
    {"Notification_NewOffer",
     [] {
       return SingleOrEmpty(Shop::ShopUserDataManager::GetCooldownRemainingTime(Shop::ShopConstants::OffersCooldownId));
     }},
    {"Notification_BattlePassExpiring",
     [] { return BeforeEnd(Services().Resolve<BattlePass::BattlePassService>().SecondsLeft()); }},
    {"Notification_GemPassExpire",
     [] { return GemPass() ? BeforeEnd(GemPass()->GetTimespanUntilGemPassExpiration()) : Times{}; }},
    {"Notification_GemPassClaim",
     [] { return GemPass() ? SingleOrEmpty(GemPass()->GetTimespanUntilGemPassClaim()) : Times{}; }},
    {"Notification_LapsedUser24Hours", [] { return Times{Day}; }},
    {"Notification_LapsedUser3Days", [] { return Times{3 * Day}; }},
    {"Notification_LapsedUser7Days", [] { return Times{7 * Day}; }},
};
// The span points into a static table, so callers may keep it.
std::span<const TimeProvider> AllTimeProviders() { return Providers; }

}  // namespace Vantor::Notifications
