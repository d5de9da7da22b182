/*
 * Builds a debug page for the battle pass seasons: it starts one for ten minutes, goes back to the
 * calendar, grants points or the premium item, and takes back purchases and progress. Purchases
 * are items in the inventory, while what was announced or reactivated stands in the player's
 * season record. Changes to that record go through TakeOverSeason, which saves them and then
 * refreshes the achievements.
 */
#include <algorithm>

#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/season/backend_battle_pass_service.h"
#include "game/server_clock.h"
#include "services/backend/achievements_system.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/forget_progress.h"

namespace Vantor::Tools {

using BattlePass::BackendBattlePassService, BattlePass::BattlePassService, BattlePass::Pass;
using CustomMetaData::CustomMetaDataSystem;

static BattlePassService& Seasons() { return Services().Resolve<BattlePassService>(); }
static CustomMetaData::BattlePassPersistentData& SeasonRecord() {
  return CustomMetaDataSystem::Instance()->BattlePass();
}

// The service reads its record again after each refresh of the achievements.
static Task<> TakeOverSeason() {
  // Saved before the refresh, so that the changed record is already handed over when the service
  // reads it.
  CustomMetaDataSystem::Instance()->SaveBattlePassData();
  co_await Services().Resolve<AchievementsSystem>().Refresh();
}

static Task<> ForceStartBattlePass(std::string id) {
  constexpr std::int64_t Seconds = 600;
  const std::int64_t now = Progression::ServerClock::CurrentTime();
  // The event runs on the server's clock, from now for 600 seconds: started at 1,000,000 it ends
  // at 1,000,600.
  Services().Resolve<BackendBattlePassService>().DebugForceBattlePassLiveEvent({"Battle_Pass", id, now, now + Seconds});
  Seasons().SetActiveBattlePass(id);
  // Nothing is awaited here; this makes the function a coroutine, so it gives back a Task as the
  // other actions do.
  co_return;
}

static Task<> ClearIntroPopup() {
  SeasonRecord().LastBattlePassIdPopup.reset();
  return TakeOverSeason();
}

static Task<> ReturnToCalendar() { return Services().Resolve<BackendBattlePassService>().SyncBattlePassService(); }

static Task<> DeletePremiumPurchases() {
  auto& inventory = Services().Resolve<InventorySystem>();
  Amounts bought;
  // Gathers first and consumes in one request afterwards, so the list of items is not walked while
  // it changes.
  for (const ItemPtr& item : inventory.Items()) {
    const auto opens = [&](const Pass& pass) { return pass.PremiumItemID == item->Id(); };
    // A pass names its premium item by kind, but the inventory is told the instance and its full
    // count, so the whole stack goes.
    if (std::ranges::any_of(Seasons().AllBattlePasses(), opens)) bought.emplace_back(item->InstanceId(), item->Count());
  }
  // With nothing bought, no request is sent.
  if (!bought.empty()) co_await inventory.Consume({}, std::move(bought));
}

static Task<> DeleteProgress() {
  // Each step is awaited before the next. The record is cleared after the progress is forgotten,
  // and taken over last, so that one save covers both resets.
  co_await DeletePremiumPurchases();
  co_await ForgetProgress("Battle_Pass");
  SeasonRecord().ReActiveBattlePassId.reset();
  SeasonRecord().LastBattlePassIdPopup.reset();
  co_await TakeOverSeason();
}

static void ShowSeasons(DebugRows& rows) {
  const Pass* const active = Seasons().ActiveBattlePass();
  const bool isOpen = AccountLevel::AccountLevelService::IsUnlocked(AccountLevel::FeatureUnlockKey::Unlocks_BattlePass);
  // An active pass is shown even if the feature is still locked, as can happen after a forced
  // start; the lock only decides between "none" and "not open".
  rows.Fact("Active", active ? active->Id + ", level " + std::to_string(active->Level) : isOpen ? "none" : "not open");
  rows.Fact("Seconds left", [] { return std::to_string(Seasons().SecondsLeft()); });
  rows.Button("100 light", [] { return Services().Resolve<EconomySystem>().Grant({{"bxp", 100}}); });
  if (active && !active->PremiumPurchased) {
    // Copies the item's id, so the button does not depend on the pass still being there. This is
    // the item that DeletePremiumPurchases looks for, so that button takes the grant back.
    rows.Button("Open the other side", [id = active->PremiumItemID] {
      return Services().Resolve<InventorySystem>().Grant({{id, 1}});
    });
  }
  rows.Button("Close the other sides", &DeletePremiumPurchases);
  rows.Button("Announce the season again", &ClearIntroPopup);
  rows.Button("Forget the progress of all seasons", &DeleteProgress);
  rows.Section("Start for ten minutes");
  for (const Pass& pass : Seasons().AllBattlePasses()) {
    rows.Button(pass.Id, [id = pass.Id] { return ForceStartBattlePass(id); });
  }
  rows.Button("As the calendar says", &ReturnToCalendar);
}

const DebugPage DebugBattlePass{"Battle Pass", &ShowSeasons,
                                [] { return IsSignedIn() && ServiceLocator::Find<BattlePassService>(); }};

}  // namespace Vantor::Tools
