/*
 * Creates the season service at the first run and reloads its live events at later ones. The one
 * service is registered under three types, so users of either interface reach the same state.
 */
#include "game/season/initialize_season_boot_step.h"

#include "framework/objects/service_locator.h"
#include "game/season/backend_battle_pass_service.h"

namespace Vantor::BattlePass {

Routine InitializeSeasonBootStep::Run() {
  // This step runs again when live data has changed.
  if (auto* const seasons = ServiceLocator::Find<BackendBattlePassService>()) {
    co_await seasons->SyncBattlePassService();
    co_return;
  }
  const std::shared_ptr<BackendBattlePassService> seasons = MakeOwned<BackendBattlePassService>();
  Services().Register(seasons);
  Services().Register<BattlePassService>(seasons);
  Services().Register<Shop::ITakesLight>(seasons);
  // Not awaited: it never ends and would hold up the boot.
  seasons->FollowTheSeasons();
  co_return;
}

}  // namespace Vantor::BattlePass
