/*
 * Ties the folder "game/statistics" to its types by specialising RegisterFolder. Each type is
 * registered under a text equal to its class name.
 */
#include "engine/data/register.h"
#include "game/statistics/initialize_player_stats_boot_step.h"
#include "game/statistics/player_stats_view.h"

template <>
void engine::RegisterFolder<"game/statistics">() {
  using namespace Vantor;
  Register<InitializePlayerStatsBootStep>("InitializePlayerStatsBootStep");
  Register<PlayerStatsService>("PlayerStatsService");
  Register<PlayerStatElement>("PlayerStatElement");
  Register<PlayerStatsWidget>("PlayerStatsWidget");
  Register<UI_View_PlayerStatsHUB>("UI_View_PlayerStatsHUB");
}
