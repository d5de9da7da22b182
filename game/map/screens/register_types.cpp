#include "engine/data/register.h"
#include "game/map/screens/cell_info_popup.h"
#include "game/map/screens/exploration_scout_map_hud.h"
#include "game/map/screens/map_button.h"
#include "game/map/screens/region_builder.h"

template <>
void engine::RegisterFolder<"game/map/screens">() {
  using namespace Vantor::ExplorationScoutMode;
  Register<AirshipController>("AirshipController");
  Register<Vantor::UI::CellInfoPopup>("CellInfoPopup");
  Register<Vantor::UI::ExplorationScoutMapHUD>("ExplorationScoutMapHUD");
  Register<ExplorationScoutModeCamera>("ExplorationScoutModeCamera");
  Register<GameBoardCellView>("GameBoardCellView");
  Register<GameBoardView>("GameBoardView");
  Register<Regions::RegionBuilder>("RegionBuilder");
  Register<Vantor::UI::GrandVorholdLockedWidget>("GrandVorholdLockedWidget");
  Register<Vantor::UI::MapButton>("MapButton");
}
