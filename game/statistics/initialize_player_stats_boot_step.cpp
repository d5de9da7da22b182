/*
 * Registers a statistics service unless one is there already, then waits for its Initialize, so a
 * repeated run reuses the instance and loads the definitions again.
 */
#include "game/statistics/initialize_player_stats_boot_step.h"

#include "framework/objects/service_locator.h"
#include "game/statistics/player_stats_service.h"

namespace Vantor {

Routine InitializePlayerStatsBootStep::Run() {
  ServiceLocator& services = Services();
  if (!services.Contains<PlayerStatsService>())
    services.Register(std::shared_ptr<PlayerStatsService>(MakeOwned<PlayerStatsService>()));
  co_await services.Resolve<PlayerStatsService>().Initialize();
}

}  // namespace Vantor
