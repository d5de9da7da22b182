/*
 * Registers the seven view and widget types of this folder with the engine, each under a name
 * equal to that of its class.
 */
#include "engine/data/register.h"
#include "game/run/popups/active_powers_in_run.h"
#include "game/run/popups/end_game_view.h"
#include "game/run/popups/head_start_booster_popup.h"
#include "game/run/popups/pause_menu.h"
#include "game/run/popups/runner_end_game_menu.h"
#include "game/run/popups/save_me_popup.h"
#include "game/run/popups/ui_post_run_results_widget.h"

// C++ wants this specialisation declared before any use that would instantiate the template for
// the same path.
template <>
void engine::RegisterFolder<"game/run/popups">() {
  using namespace Vantor::UI;
  Register<ActivePowersInRun>("ActivePowersInRun");
  Register<EndGameView>("EndGameView");
  Register<HeadStartBoosterPopup>("HeadStartBoosterPopup");
  Register<PauseMenu>("PauseMenu");
  Register<RunnerEndGameMenu>("RunnerEndGameMenu");
  Register<SaveMePopup>("SaveMePopup");
  Register<UI_PostRun_ResultsWidget>("UI_PostRun_ResultsWidget");
}
