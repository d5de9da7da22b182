/*
 * Fills the page that shows and changes the account's level, and defines the sign-in check that
 * other pages use as their condition. The level is read and raised through the backend's level
 * service, while a reset clears the stored progress, the statistic and the local player data in
 * turn.
 */
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/level/backend_account_level_service.h"
#include "game/ui/framework/ui_manager.h"
#include "services/backend/nakama_system.h"
#include "services/backend/stats_system.h"
#include "tools/pages/debug_menu.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/forget_progress.h"

namespace Vantor::Tools {

bool IsSignedIn() {
  const auto* const server = ServiceLocator::Find<NakamaSystem>();
  return server && server->Session();
}

// Null if there is no level service or if it is of another class. The rows use the result
// unchecked, so the page's condition tests it first.
static AccountLevel::BackendAccountLevelService* Levels() {
  return dynamic_cast<AccountLevel::BackendAccountLevelService*>(
      ServiceLocator::Find<AccountLevel::AccountLevelService>());
}

// The page of a new level opens by itself, and needs the time that the menu holds.
static Task<> AddExperience(int amount) {
  const auto way = Levels()->ProgressToNextLevel();
  // If 500 are needed and 420 are there, 80 are missing: adding 100 closes the menu, adding 10
  // leaves it open.
  if (amount >= way.Needs - way.Has) {
    if (auto* const menu = Services().Resolve<UI::UIManager>().GetView<DebugMenu>()) menu->ForceClose();
  }
  return Levels()->IncreaseXp(amount);
}

static Task<> ResetUserStats() {
  co_await ForgetProgress("AccountLevel");
  co_await Services().Resolve<StatsSystem>().Update({}, {{.Name = "xp"}});
  // The local copy is reset last, so it stays as it was if one of the requests throws.
  VNTPlayerData& player = *VNTPlayerData::Instance();
  player.PlayerLevel = 1;
  player.PlayerExperience = 0;
  player.ClearData();
}

static void ShowAccountLevel(DebugRows& rows) {
  rows.Fact("Level", [] { return std::to_string(Levels()->PlayerLevel()); });
  rows.Fact("Total Xp", [] { return std::to_string(Levels()->PlayerAccumulatedExperience()); });
  rows.Fact("Waits for its gifts", [] { return Levels()->CanLevelUp() ? "yes" : "no"; });
  rows.Button("Next level", [] {
    const auto way = Levels()->ProgressToNextLevel();
    // Exactly what is missing, so AddExperience closes the menu before it adds this.
    return AddExperience(way.Needs - way.Has);
  });
  rows.Button("Back to level 1", &ResetUserStats);
  for (const int amount : {10, 100, 1000}) {
    rows.Button("Add " + std::to_string(amount) + " experience", [amount] { return AddExperience(amount); });
  }
}

const DebugPage DebugHudPlayer{"Account Level", &ShowAccountLevel, [] { return IsSignedIn() && Levels(); }};

}  // namespace Vantor::Tools
