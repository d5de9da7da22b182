/*
 * Makes the hub's types known to the engine and arranges for the hub's static state to be reset.
 * The AtStart calls only hand over functions, to be run at the given moment rather than during
 * registration. Each type is registered under its class name without the namespace.
 */
#include "engine/data/register.h"
#include "game/hub/beside_page_camera.h"
#include "game/hub/black_board.h"
#include "game/hub/daily_weekly_screen.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/header_widget.h"
#include "game/hub/hub_relic_behaviour.h"
#include "game/hub/intro_camera_controller.h"
#include "game/hub/land_of_next_run.h"
#include "game/hub/last_sight_of_run.h"
#include "game/hub/main_hub_view.h"
#include "game/hub/navigation_bar.h"
#include "game/hub/navigation_bar_model.h"
#include "game/hub/same_width_camera.h"
#include "game/hub/tap_to_activate_relic.h"
#include "game/hub/theme_to_sequence_map.h"
#include "game/hub/touched_figures.h"
#include "game/hub/vorhold_interior_pedestal_behaviour.h"

template <>
void engine::RegisterFolder<"game/hub">() {
  using namespace Vantor::Hub;
  using namespace Vantor::UI;
  AtStart(Moment::AfterFirstScene, &Vantor::BlackBoard::Reload);
  AtStart(Moment::AfterFirstScene, &Vantor::ExplorationController::Reset);
  AtStart(Moment::AfterFirstScene, &MainHubUIView::Reset);
  // Forgets dismissed marks and makes Map the current tab. Both are static members, so creating a
  // new bar would not clear them.
  AtStart(Moment::AfterFirstScene, &UI_NavigationBarModel::Reset);
  Register<Vantor::ExplorationController>("ExplorationController");
  Register<Vantor::ThemeToSequenceMap>("ThemeToSequenceMap");
  Register<Vantor::IntroCameraController>("IntroCameraController");
  Register<HeaderWidget>("HeaderWidget");
  Register<HubRelicBehaviour>("HubRelicBehaviour");
  Register<LandOfNextRun>("LandOfNextRun");
  Register<LastSightOfRun>("LastSightOfRun");
  Register<MainHubUIView>("MainHubUIView");
  Register<SameWidthCamera>("SameWidthCamera");
  Register<Vantor::TapToActivateRelic>("TapToActivateRelic");
  Register<TouchedFigures>("TouchedFigures");
  Register<BesidePageCamera>("BesidePageCamera");
  Register<VorholdInteriorPedestalBehaviour>("VorholdInteriorPedestalBehaviour");
  Register<UI_DailyWeeklyScreen>("UI_DailyWeeklyScreen");
  // A navigation bar needs this type and the next two: the model refers to the view, and the view
  // to its tabs.
  Register<UI_NavigationBarTab>("UI_NavigationBarTab");
  Register<UI_NavigationBarView>("UI_NavigationBarView");
  Register<UI_NavigationBarModel>("UI_NavigationBarModel");
}
