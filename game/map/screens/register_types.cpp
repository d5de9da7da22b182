/*
 * Makes the component types of the map's screens known to the engine by name.
 */
#include "engine/data/register.h"
#include "game/map/screens/cell_info_popup.h"
#include "game/map/screens/end_of_run_popup.h"
#include "game/map/screens/exploration_scout_map_hud.h"
#include "game/map/screens/ftue_board_cell_view_action_target.h"
#include "game/map/screens/map_button.h"

template <>
void engine::RegisterFolder<"game/map/screens">() {
  using namespace Vantor::ExplorationScoutMode;
  // Each string is the class name without its namespace. It is written out separately from the
  // type, so renaming a class does not change it. Types outside ExplorationScoutMode need their
  // full namespace here.
  Register<AirshipController>("AirshipController");
  Register<Vantor::UI::CellInfoPopup>("CellInfoPopup");
  Register<Vantor::UI::EndOfRunPopup>("EndOfRunPopup");
  Register<Vantor::UI::ExplorationScoutMapHUD>("ExplorationScoutMapHUD");
  Register<ExplorationScoutModeCamera>("ExplorationScoutModeCamera");
  Register<Vantor::FTUE::FTUEBoardCellViewActionTarget>("FTUEBoardCellViewActionTarget");
  Register<GameBoardCellView>("GameBoardCellView");
  Register<GameBoardView>("GameBoardView");
  Register<Vantor::UI::GrandVorholdLockedWidget>("GrandVorholdLockedWidget");
  Register<Vantor::UI::MapButton>("MapButton");
}
