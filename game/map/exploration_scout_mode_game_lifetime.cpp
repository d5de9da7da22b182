/*
 * Connects the hub's screen to the start of runs. Both play buttons build the run's arguments from
 * a new Journey and do nothing if the selected cell cannot be played. The normal button hands the
 * arguments to ExplorationController, while the experimental one leaves them in BlackBoard, ends
 * this game and changes the scene. hud_ is set while the hub's screen is connected, and
 * ToAreaSelect clears it so that SetupHubUI can connect the screen again.
 */
#include "game/map/exploration_scout_mode_game_lifetime.h"

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/rendering/camera.h"
#include "framework/boot/application_lifetime.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/hub/exploration_controller.h"
#include "game/map/journey.h"
#include "game/scenes.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/try.h"

namespace Vantor {

using ExplorationScoutMode::Journey, ExplorationScoutMode::MapOfRegions;
using UI::UIManager, UI::ViewId;

void ExplorationScoutModeGameLifetime::Describe(TypeBuilder<ExplorationScoutModeGameLifetime>& type) {
  using Lifetime = ExplorationScoutModeGameLifetime;
  type.Base<GameLifetime>()
      .Operation("HandlePlayClicked", &Lifetime::HandlePlayClicked)
      .Operation("HandlePlayButton", &Lifetime::HandlePlayButton)
      .Operation("HandlePlayExperimentalButtonClicked", &Lifetime::HandlePlayExperimentalButtonClicked)
      .Operation("CloseOpenPopups", &Lifetime::CloseOpenPopups)
      .Operation("ToAreaSelect", &Lifetime::ToAreaSelect);
}

static UIManager& Views() { return Services().Resolve<UIManager>(); }

Routine ExplorationScoutModeGameLifetime::RunSetup() {
  SetupHubUI();
  co_await NextFrame();
}

void ExplorationScoutModeGameLifetime::SetupHubUI() {
  // Connecting the same view again would make one press start two runs.
  if (hud_) return;
  const ServiceLocator& services = Services();
  Log("[LoadingScreen] UnloadLoadingScene");
  // The routine is started, not awaited, so the hub's view begins to load without waiting for the
  // unloading.
  if (services.Contains<ISceneLoader>()) StartRoutine(services.SceneLoader().UnloadLoadingScene());
  Views().LoadView(ViewId::MainHub, [self = Ref(this)](UI::UIView* view) {
    if (!self) return;
    // The cast gives null for a null view as well as for one of another type. hud_ then stays
    // null, and the next call of SetupHubUI tries again.
    self->hud_ = dynamic_cast<Hub::MainHubUIView*>(view);
    if (!self->hud_) return;
    self->hud_->PlayButtonSelected.Add(self.Get(), &ExplorationScoutModeGameLifetime::HandlePlayButton);
    self->hud_->PlayExperimentalButtonSelected.Add(
        self.Get(), &ExplorationScoutModeGameLifetime::HandlePlayExperimentalButtonClicked);
  });
}

Routine ExplorationScoutModeGameLifetime::EnterEnding() {
  if (Camera* const eye = Camera::Main()) eye->Clear = engine::ClearMode::Sky;
  co_await NextFrame();
}

// ---- runs from the map ----

// Null if the selected cell cannot be played.
static std::unique_ptr<ExplorationScoutRunnerArguments> SetupRunnerArguments(
    const Ref<TrackSystemConfiguration>& configuration) {
  Journey journey(assets->Get<MapOfRegions>("map/map"));
  // False for a locked or covered cell, and for a completed one unless its replay is Unlimited.
  if (!journey.Board().GetCellForSelection(journey.Board().Selection).CanBePlayed()) return nullptr;
  return journey.SetupRunnerArguments(configuration);
}

void ExplorationScoutModeGameLifetime::HandlePlayButton(const Ref<TrackSystemConfiguration>& configuration) {
  try {
    // Null arguments start nothing and show nothing; only an exception reaches ShowProblem.
    if (auto arguments = SetupRunnerArguments(configuration))
      ExplorationController::Instance()->StartRunOfMap(std::move(arguments));
  } catch (const std::exception&) {
    UI::ShowProblem(std::current_exception(), *this);
  }
}

static Routine LoadExperimentalRun() {
  ISceneLoader& loader = Services().SceneLoader();
  // The old scene has to be gone before the next one is loaded and activated.
  co_await loader.UnloadScene(Scenes::ExplorationScoutMode);
  ExplorationController::StartWithoutHub();
  loader.LoadAndActivateScene(Scenes::RunnerExperimental, true);
}

void ExplorationScoutModeGameLifetime::HandlePlayExperimentalButtonClicked(
    const Ref<TrackSystemConfiguration>& configuration) {
  try {
    auto arguments = SetupRunnerArguments(configuration);
    if (!arguments) return;
    // With null, the arguments keep the road that the journey gave them.
    if (configuration) arguments->TrackOrchestratorConfiguration = configuration->OrchestratorConfig;
    // The scene is loaded without arguments, so they have to be in BlackBoard before the routine
    // starts.
    BlackBoard::ExplorationScoutRunnerArguments = std::move(arguments);
    BlackBoard::GameMode = GameMode::ExplorationScout;
    EndGame();
    // Runs on the application's object, not on this one, because the routine unloads the scene
    // ExplorationScoutMode and has to go on afterwards to load the next.
    ApplicationLifetime::Instance()->StartRoutine(LoadExperimentalRun());
  } catch (const std::exception&) {
    UI::ShowProblem(std::current_exception(), *this);
  }
}

// ---- screens ----

void ExplorationScoutModeGameLifetime::CloseOpenPopups() { Views().UnstackOverlayViews(); }

void ExplorationScoutModeGameLifetime::ToAreaSelect() {
  Views().LoadView(ViewId::Map, [self = Ref(this)](UI::UIView* view) {
    // If the map did not load, hud_ is kept, so that SetupHubUI does not connect the hub's screen
    // a second time.
    if (self && view) self->hud_ = nullptr;
  });
}

}  // namespace Vantor
