/*
 * Keeps a demo going from visitor to visitor. Begin switches the demo on and answers the switch to
 * the runner by loading its scene. ShowGoodbye stores the result in the static members of
 * ExpoSceneSwap, then shows result, offer and message one after the other, each waiting for the
 * visitor, and loads the title.
 */
#include "tools/trade_show/trade_show.h"

#include <algorithm>
#include <cmath>

#include "engine/text/numbers.h"
#include "framework/boot/scene_loader.h"
#include "framework/events/game_event_tallies.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/runtime_command_line.h"
#include "game/game_events.h"
#include "game/hub/exploration_controller.h"
#include "game/scenes.h"
#include "game/startup/expo_scene_swap.h"
#include "game/track/runner/score_keeper.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor::Expo {

void TradeShow::BeginWhenAsked() {
  const auto arguments = RuntimeCommandLine::GetCommandLineArgs();
  if (std::ranges::find(arguments, "-TradeShow") != arguments.end()) Begin();
}

void TradeShow::Begin() {
  ExpoSceneSwap::SetIsRunningExpoDemo(true);
  // Each call of Begin adds another handler, so a second call would load the runner scene twice.
  ExpoSceneSwap::SwitchedToRunner.Add([] {
    ExpoSceneSwap::RunnerHasStarted = true;
    ExplorationController::StartWithoutHub();
    Services().SceneLoader().LoadAndActivateScene(Scenes::Runner, true);
  });
}

static void RememberRun() {
  ExpoSceneSwap::RunCompleted = true;
  ExpoSceneSwap::RunScore = static_cast<float>(Services().Resolve<ScoreKeeper>().CurrentScore);
  // Whole metres of the tally: 1234.7 becomes 1234.
  ExpoSceneSwap::RunDistance = std::floor(GameEventTallies::GetLifetimeValue(GameEvents::RunDistanceChanged));
  ExpoSceneSwap::RunCoins = ToInt32(GameEventTallies::GetLifetimeValue(GameEvents::CollectCoins));
}

Routine TradeShow::ShowGoodbye() {
  // Comes before the first wait, while the score keeper of the run can still be resolved.
  RememberRun();
  ISceneLoader& loader = Services().SceneLoader();
  // The loading scene may go only when the loader has finished its work.
  co_await Until([&loader] { return !loader.IsLoading(); });
  co_await loader.UnloadLoadingScene();
  FinishRun_->Initialize(ExpoSceneSwap::RunScore, ExpoSceneSwap::RunDistance);
  FinishRun_->Show();
  const TaskSource<> closed;
  // The handler holds a copy of closed that completes the same task. Nothing waits between Show
  // and Add, so no press is missed.
  FinishRun_->FinishRunClosed.Add([closed] { closed.Set(); });
  co_await closed.Get();
  FinishRun_->Hide();
  co_await Upsell_->OpenPopup();
  co_await UI::ShowMessage({.Text = "The shop opens soon. Thank you for playing!", .Ok = "Goodbye"});
  loader.LoadAndActivateScene(Scenes::Title, true);
}

}  // namespace Vantor::Expo
