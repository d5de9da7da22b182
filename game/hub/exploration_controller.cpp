#include "game/hub/exploration_controller.h"

#include <optional>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text/texts.h"
#include "framework/boot/application_lifetime.h"
#include "framework/boot/scene_loader.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/saving_problem.h"
#include "game/game_state.h"
#include "game/hub/black_board.h"
#include "game/hub/main_hub_view.h"
#include "game/hub/theme_to_sequence_map.h"
#include "game/quests/daily_quests_service.h"
#include "game/scenes.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/popups/try.h"
#include "services/backend/achievements_system.h"
#include "services/backend/connection.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

using Hub::MainHubUIView;
using UI::UIManager;
using UI::ViewId;

void ExplorationController::Describe(TypeBuilder<ExplorationController>& type) {
  type.Field("ThemeToSequenceMap", &ExplorationController::ThemeToSequenceMap_)
      .Field("Curtain", &ExplorationController::Curtain_);
}

void ExplorationController::Reset() {
  SkipHub = SkipFirstBootIntro = StartAutomatically = ReadyToStartRun = RunnerSceneReady = PlaysWithoutSaving = false;
  TrackSystemConfigurationOverride = DefaultTrackSystemConfiguration = nullptr;
  TrackOrchestratorConfigurationOverride = DefaultTrackOrchestratorConfiguration = nullptr;
}

static UIManager& Views() { return Services().Resolve<UIManager>(); }

void ExplorationController::OnCreate() {
  instance_ = this;
  Services().Resolve<AccountLevel::AccountLevelService>().RunExperienceOverride.reset();
  SkipHub = StartAutomatically = false;
}

void ExplorationController::OnEnable() { Views().OnOpenMenu.Add(this, &ExplorationController::OnMenuOpened); }
void ExplorationController::OnDisable() { Views().OnOpenMenu.Remove(this, &ExplorationController::OnMenuOpened); }

void ExplorationController::OnStart() {
  RunnerSceneReady = false;
  StartRoutine(SetupHubAndExploration());
  StartRoutine(Quests::CountLogin());  // after the last run it may have waited in vain for a new season
}

// The game may be open since yesterday, and the player may leave it without a run.
void ExplorationController::OnApplicationFocus(bool focused) {
  if (focused) StartRoutine(Quests::CountLogin());
}
void ExplorationController::OnApplicationQuit() { StartRoutine(Quests::CountLogin()); }

void ExplorationController::OnDestroy() {
  if (instance_ && instance_.Get() != this) return;  // a newer hub exists already
  instance_ = nullptr;
  if (!ReadyToStartRun) return;  // no run has used the overrides, so they are kept for the next hub
  TrackSystemConfigurationOverride = nullptr;
  TrackOrchestratorConfigurationOverride = nullptr;
}

Routine ExplorationController::SetupHubAndExploration() {
  GameState::Instance()->GenericRun = true;
  if (BlackBoard::RunOfMap) {
    BlackBoard::ExplorationScoutRunnerArguments = std::move(BlackBoard::RunOfMap);
    BlackBoard::GameMode = GameMode::ExplorationScout;
    StartRoutine(StartFTUERun());
  } else {
    SetBlackboardArguments();
    FTUE::FTUEManager::LookForLesson();
  }
  ISceneLoader& loader = Services().SceneLoader();
  const auto idle = [&loader] { return !loader.IsLoading(); };
  co_await Until(idle);
  // Shared, because the hub may be destroyed before the loader calls back.
  const auto problem = std::make_shared<std::string>();
  loader.LoadSceneAdditively(Scenes::Runner, true, [problem](bool success, const std::string& reason) {
    if (!success) LogError("The hub has no road: " + (*problem = reason));
  });
  co_await Until(idle);
  if (!scenes->IsLoaded(Scenes::Runner)) {  // after the message a new hub tries again
    co_await UI::ShowMessage({.Text = texts->Find("Run_Failed") + "\n\n" + *problem, .Ok = texts->Find("Popup_Ok")});
    co_return loader.LoadAndActivateScene(Scenes::ExplorationScoutMode, true);
  }
  Services().TimeScaleManager().SetTimeScale(1);
  if (hud_) {
    co_await loader.UnloadLoadingScene();
  } else {
    Views().LoadView(ViewId::MainHub);  // OnMenuOpened shows it
  }

  co_await Until([] { return RunnerSceneReady; });
  if (!StartAutomatically) {
    // The hub may lead on to the map at once. The old picture stays until the map is loaded.
    co_await NextFrame();
    co_await Views().WaitForViewLoad();
  }
  // Steep in the middle: two half-seen runners over each other would look like a fault.
  FadeTo(*Curtain_, 0, 0.25f).SetEase(Ease::InOutQuart).SetUnscaled(true).OnComplete([] {
    renderer->ForgetKeptFrame();
  });
  co_await WarnIfSavingFails();
  co_await WatchForChangeOfPlayer();
}

// The disk may have become full during the run. A player who chose to play on is not asked again until saving has
// worked.
Routine ExplorationController::WarnIfSavingFails() {
  while (!RetrySaving()) {
    const std::string problem = SavingProblem();
    if (problem.empty()) break;
    if (PlaysWithoutSaving) co_return;
    PlaysWithoutSaving = !co_await UI::ShowMessage({.Text = problem,
                                                    .Title = texts->Find("Saving_Title"),
                                                    .Ok = texts->Find("Notice_Retry"),
                                                    .Cancel = texts->Find("Saving_PlayAnyway")});
  }
  PlaysWithoutSaving = false;
}

// Waits for as long as the hub is there: the account may be deleted on another device at any time.
Routine ExplorationController::WatchForChangeOfPlayer() {
  const auto& server = Services().Resolve<NakamaSystem>();
  co_await Until([&] { return server.HasPlayerChanged() && !IsStartingRun(); });
  co_await UI::ShowPlayerHasChanged();
}

// ---- arguments of the next run ----

void ExplorationController::SetBlackboardArguments() {
  auto arguments = std::make_unique<ExplorationScoutRunnerArguments>();
  arguments->TrackSystemConfiguration = DefaultTrackSystemConfiguration;
  arguments->TrackOrchestratorConfiguration = DefaultTrackOrchestratorConfiguration;
  if (TrackSystemConfigurationOverride) {
    arguments->TrackSystemConfiguration = TrackSystemConfigurationOverride;
    arguments->TrackOrchestratorConfiguration = TrackSystemConfigurationOverride->OrchestratorConfig;
  }
  if (TrackOrchestratorConfigurationOverride) {
    arguments->TrackOrchestratorConfiguration = TrackOrchestratorConfigurationOverride;
  }
  if (!OverrideConfigs() && PlayerPrefsPlus::HasKey("LastDeathTheme")) {
    const std::string last = PlayerPrefsPlus::GetString("LastDeathTheme").value_or("");
    if (const ThemeToSequence* start = ThemeToSequenceMap_->GetStartingThemeAndSequence(last)) {
      arguments->OverrideConfigurationStart = true;
      arguments->StartingTheme = start->StartingTheme.Key();
      arguments->StartingSequence = start->StartingExperienceInstigator;
    }
  }
  BlackBoard::ExplorationScoutRunnerArguments = std::move(arguments);
  BlackBoard::GameMode = GameMode::ExplorationScout;
}

// ---- the hub's screen ----

// Called whenever a screen opens. The hub's screen is made anew each time the player returns to it.
void ExplorationController::OnMenuOpened() {
  if (hud_) return;
  hud_ = Views().GetView<MainHubUIView>();
  if (!hud_) return;
  hud_->ExploreButtonClicked.Add(this, &ExplorationController::OnExploreButtonClicked);
  ShowHud();
}

void ExplorationController::ShowHud() {
  if (hud_ && RunnerSceneReady && !ReadyToStartRun && !StartAutomatically) hud_->Show();
}

void ExplorationController::OnRunnerSceneReady() {
  constexpr int AboveScreens = 60;  // else the new screen's buttons would lie on the old picture until that has faded
  PartOf<engine::Canvas>(Curtain_->Owner()).SetOrder(AboveScreens);
  ShowHud();
}

// ---- the start of a run ----

void ExplorationController::OnExploreButtonClicked() {
  if (IsStartingRun()) return;  // pressed twice
  Log("[ExplorationController] explore button clicked callback called.");
  StartRoutine(refresh_, StartPreparedRun());
}

// Until the run begins, no button of the hub can be pressed: a page that opens would call the runner back.
Routine ExplorationController::StartPreparedRun() {
  const UI::ViewWaits waits(*hud_);
  co_await StartRunAfterRefresh();
  co_await Until([] { return !ReadyToStartRun; });
}

// Another device may have changed the account, so the account is refreshed before each run.
Routine ExplorationController::StartRunAfterRefresh() {
  constexpr double NoticeAfter = 1, Patience = 10;  // seconds
  Views().GiveUpPages();  // those whose buttons were touched in the same long frame
  auto& server = Services().Resolve<NakamaSystem>();
  const Task<> refresh = server.Refresh();
  std::optional<TaskSource<bool>> notice;
  std::string failure;
  for (const double start = Time::Real(); !refresh.Done() && failure.empty(); co_await NextFrame()) {
    if (!notice && Time::Real() - start > NoticeAfter) {
      notice.emplace();
      UI::ShowMessage({.Text = texts->Find("Hub_Refreshing"), .ShowsSpinner = true}, *notice);
    }
    if (Time::Real() - start > Patience) failure = "The server does not answer.";
  }
  if (notice) notice->Set(false);
  try {
    if (refresh.Done()) refresh.Result();
  } catch (const std::exception& error) {
    failure = error.what();
  }
  if (failure.empty()) {
    // The quests are refreshed during the run.
    if (server.Client().Connection().IsShared()) Services().Resolve<AchievementsSystem>().RefreshIfReachable();
    co_return ReleaseRun();
  }
  BlackBoard::RunOfMap = nullptr;
  if (server.HasPlayerChanged()) co_return;  // WatchForChangeOfPlayer tells the player
  UI::ShowMessage({.Text = Format("Impossible to connect to the server.\nPlease verify your internet connection and "
                                  "restart the game.\n Error : {0} Source: {1}",
                                  failure, server.Name()),
                   .Title = "Oops",
                   .TapToClose = true,
                   .CallsToAction = true});
}

void ExplorationController::ReleaseRun() {
  if (BlackBoard::RunOfMap) return LoadNewHub();
  ReadyToStartRun = true;
}

void ExplorationController::StartRunOfMap(std::unique_ptr<ExplorationScoutRunnerArguments> arguments) {
  if (IsStartingRun()) return;  // pressed twice
  BlackBoard::RunOfMap = std::move(arguments);
  StartRoutine(refresh_, StartRunAfterRefresh());
}

// If the run ended before it had begun, the old hub is still loaded. The old hub is unloaded first.
static Routine LoadHub() {
  ISceneLoader& loader = Services().SceneLoader();
  renderer->KeepNextFrame();
  co_await NextFrame();
  co_await loader.UnloadScene(Scenes::ExplorationScoutMode);
  loader.LoadAndActivateScene(BlackBoard::SceneAfterRun(), true);
}
// The routine needs another owner, because the hub is destroyed with its scene.
void ExplorationController::LoadNewHub() { ApplicationLifetime::Instance()->StartRoutine(LoadHub()); }

Routine ExplorationController::StartFTUERun() {
  StartAutomatically = true;
  co_await Seconds(1);
  co_await Until([] { return RunnerSceneReady; });
  ReleaseRun();
}

void ExplorationController::LetPlayerStart() {
  if (ReadyToStartRun || !std::exchange(StartAutomatically, false)) return;
  ShowHud();
}

}  // namespace Vantor
