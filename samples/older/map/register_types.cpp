/*
 * Makes the older map's component types known to the engine by name, the two of the UI namespace
 * among them. The specialisation is chosen by the folder's path.
 */
#include "engine/data/register.h"
#include "samples/older/map/exploration_mode_game_lifetime.h"

template <>
void engine::RegisterFolder<"samples/older/map">() {
  using namespace Vantor::ExplorationMode;
  Register<ExplorationModeCamera>("ExplorationModeCamera");
  Register<ExplorationModeGameLifetime>("ExplorationModeGameLifetime");
  // The prefix is part of the registered name, so the type has to be looked up with it.
  Register<GameBoardCellView>("ExplorationMode.GameBoardCellView");
  Register<GameBoardView>("ExplorationMode.GameBoardView");
  Register<RunOnOlderMap>("RunOnOlderMap");
  Register<Vantor::UI::ExplorationMapHUD>("ExplorationMapHUD");
  Register<Vantor::UI::LandmarkProgressView>("LandmarkProgressView");
  Register<Vantor::UI::LandmarkWidget>("LandmarkWidget");
}
