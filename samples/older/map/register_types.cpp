#include "engine/data/register.h"
#include "samples/older/map/exploration_mode_game_lifetime.h"

template <>
void engine::RegisterFolder<"samples/older/map">() {
  using namespace Vantor::ExplorationMode;
  Register<ExplorationModeGameLifetime>("ExplorationModeGameLifetime");
  Register<RunOnOlderMap>("RunOnOlderMap");
  Register<Vantor::UI::ExplorationMapHUD>("ExplorationMapHUD");
}
