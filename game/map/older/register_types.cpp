/*
 * Registers the types of the older map's folder, each under its class name without the namespace.
 */
#include "engine/data/register.h"
#include "game/map/older/exploration_mode_game_lifetime.h"

template <>
void engine::RegisterFolder<"game/map/older">() {
  using namespace Vantor::ExplorationMode;
  Register<ExplorationModeGameLifetime>("ExplorationModeGameLifetime");
  Register<RunOnOlderMap>("RunOnOlderMap");
  Register<Vantor::UI::ExplorationMapHUD>("ExplorationMapHUD");
}
