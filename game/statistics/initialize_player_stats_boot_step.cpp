#include "game/statistics/initialize_player_stats_boot_step.h"

#include "framework/objects/service_locator.h"
#include "game/statistics/player_stats_service.h"

namespace Vantor {

Routine InitializePlayerStatsBootStep::Run() {
  const std::shared_ptr<PlayerStatsService> stats = MakeOwned<PlayerStatsService>();
  ServiceLocator::Current().Register(stats);
  co_await stats->Initialize();
}

}  // namespace Vantor
