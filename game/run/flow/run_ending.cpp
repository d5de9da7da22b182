// The end of a run, from the last death to the hub, and its interruptions.
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/audio/sound_source.h"
#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/particle_system.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/text/numbers.h"
#include "framework/boot/scene_loader.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/events/game_event_system.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/past_runs.h"
#include "game/account/records/unfinished_run.h"
#include "game/ads/applovin_initializer.h"
#include "game/analytics/ftue_named_step.h"
#include "game/criteria/criteria_system.h"
#include "game/hub/black_board.h"
#include "game/hub/exploration_controller.h"
#include "game/map/game_board.h"
#include "game/map/journey.h"
#include "game/map/run_on_map.h"
#include "game/quests/daily_quests_service.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "game/run/flow/after_run_cameras.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/popups/end_game_view.h"
#include "game/run/popups/runner_end_game_menu.h"
#include "game/run/popups/save_me_popup.h"
#include "game/runner/hearts/runner_health_display.h"
#include "game/runner/revive/i_revive_offer.h"
#include "game/scenes.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/runner/score_keeper.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

// ---- interruptions ----

void RunnerGameLifetime::OnApplicationFocus(bool focused) {
  reports_.SendAppFocusEvent(focused);
  if (focused) {
    pausesLater_ &= IsRunning();  // the player is back before the first step
    return;
  }
  KeepRun();  // a phone may end the game as soon as another one is in front
  pausesLater_ = !IsRunning() || inPerkChoiceMoment_;
  PauseIfRunning();
}

// Quitting ends the run like the button in the pause: the player keeps what he has won.
void RunnerGameLifetime::OnApplicationQuit() {
  const bool wasRunning = IsRunning();
  if (wasRunning) {
    EndGame();
  } else {
    StartRoutine(Quests::CountLogin());  // the one that began with the end of the run may still wait for an answer
  }
  if (Ending()) CloseRun(wasRunning ? "Closed Game" : "");
}

void RunnerGameLifetime::HandlePauseMenuExitButtonClicked() {
  SkipDeathAnimationWait = true;
  views_->PopDownTo(UI::ViewId::PauseMenu, true);
  EndOnHisFeet();
}

// ---- if the game is killed ----

void RunnerGameLifetime::KeepRunNowAndThen() {
  constexpr double Pause = 3;  // seconds; a killed game loses what the last ones have brought
  if (Time::Real() - lastKept_ < Pause) return;
  lastKept_ = Time::Real();
  KeepRun();
}

// Request ids. KeepRun and the run's end use the same, so that the backend books only the first of the two.
static std::string CoinsRequest(const std::string& runId) { return runId + " coins"; }
static std::string EggsRequest(const std::string& runId) { return runId + " eggs"; }
static std::string ExperienceRequest(const std::string& runId) { return runId + " xp"; }

// Stores what EnterEnding would send now, for the next game if this one is killed.
void RunnerGameLifetime::KeepRun(bool isFinal) const {
  const auto& server = Services().Resolve<NakamaSystem>();
  if ((!IsRunning() && !isFinal) || !server.Session()) return;
  const std::string& id = reports_.Counts().RunID;
  auto requests = nlohmann::ordered_json::array();
  const auto add = [&](const char* currency, int amount, std::string request) {
    if (amount > 0)
      requests.push_back(server.Prepare({.Currencies = {{currency, amount}}, .RequestId = std::move(request)}));
  };
  add("coins", CoinsCollectedThisRun(), CoinsRequest(id));
  const auto& levels = Services().Resolve<AccountLevel::AccountLevelService>();
  add("xp", levels.GetRunTotalExperienceFromDistance(summary_->DistanceRan), ExperienceRequest(id));
  if (!summary_->PetEggs.empty())
    requests.push_back(server.Prepare(VNTBackpack::ChangeForEggs(summary_->PetEggs, EggsRequest(id))));
  Criteria::CriteriaSystem::Instance().PrepareRequests(requests);
  ExplorationScoutMode::ExplorationScoutRunnerResults results;
  if (onMap_) results = onMap_->ResultsIfFinishedNow();
  results.ExplorationPointsGained = static_cast<float>(summary_->DistanceRan);
  results.Score = static_cast<float>(Services().Resolve<ScoreKeeper>().CurrentScore);
  UnfinishedRun::Instance().Keep(id, requests, results, isFinal);
}

// ---- the end ----

// The next run begins in the land where this one ended.
void RunnerGameLifetime::RememberLand() const {
  const auto node = IsTestScene() ? nullptr : GetCurrentTrackLayoutNode();
  if (node) PlayerPrefsPlus::TrySetString("LastDeathTheme", node->SegmentThemeAddressableKey);
}

// Once for each run, after CountRun. `reason`: why it was interrupted; without one the report names the cause of death.
void RunnerGameLifetime::CloseRun(const std::string& reason) {
  if (std::exchange(isClosed_, true)) return;
  UnfinishedRun::Instance().Forget(reason.empty() ? 0 : summary_->Coins);
  reports_.LogEndRunAnalytics(reason.empty() && PrevRun.IsForcingEndRun ? "End Run Button" : reason);
}

// The player's third, sixth, … run ends with the map's next task and an invitation if it began in the hub, because only
// runs from the map count for it.
static std::optional<TaskOfRun> TaskOfMap() try {
  using ExplorationScoutMode::Journey, ExplorationScoutMode::MapOfRegions;
  const auto* const map = FinishedRuns() % 3 == 0 ? assets->Find<MapOfRegions>("map/map") : nullptr;
  return map ? Journey::TaskAfterRunFromHub(*map) : std::nullopt;
} catch (const std::exception&) {  // the result matters more than a broken map
  LogException(std::current_exception(), "The map's task for the result");
  return std::nullopt;
}

Routine RunnerGameLifetime::EnterEnding() {
  FTUE::FTUEManager::Find()->EndRun();
  Services().TimeScaleManager().SetTimeScale(1);  // a lesson may have stopped the time
  UpdateCauseOfDeathString();
  CountRun();
  StopInput();
  runner_->AddInvincibility(InvincibilityType::NoDeath);  // behind the goal he runs on by himself
  perks_.End();
  CountLastGains();
  KeepRun(true);  // before the first request: a game killed between two of them would lose a part of the run
  FinalizeRunSummary();
  if (runner_->PawnHealth().IsDead()) summary_->Advice = UI::SaveMePopup::AdviceAfter(RunnerLastCauseOfDeath());
  RememberLand();
  summary_->OnMap = onMap_ ? onMap_->Finish(summary_->Score, reports_.Counts().RunID) : TaskOfMap();
  PayForRun();
  Criteria::CriteriaSystem::StopTrackingRun();
  GameEventSystem::Inst().DeliverAll();  // counts the finished quests, also if the player is quitting

  co_await Seconds(SkipDeathAnimationWait ? 0 : DeathAnimationWaitTime_);
  co_await ShowEndRunUI();
  CloseRun();
  SetActiveInstance(nullptr);  // the scene stays until the next hub, but the run is over for all other parts
}

void RunnerGameLifetime::CountRun() {
  GameState_->SetLastRunDuration(static_cast<float>(secondsSinceStartOfRun_));
  ++GameState_->RunsOfThisSession;
  StartRoutine(Quests::CountLogin());
  VNTPlayerData& player = *VNTPlayerData::Instance();
  player.SetTotalRuns(FinishedRuns() + 1);
  player.CurrentScoreMultiplier = FloorToInt(runner_->GetScoreMultiplier());
}

void RunnerGameLifetime::StopInput() {
  ActiveInputActionsInstances::RequestDisableActions();
  Services().Resolve<GestureRecognizer>().GetGestures(true);
}

// Called before the summary is written, so that result, purse, quests and records show the same numbers.
void RunnerGameLifetime::CountLastGains() {
  PartOf<GetRunnerPawnCollectedCoins>(runner_->Owner()).SetEnabled(false);  // pays gear and the last chain of coins
  runner_->ReportProgress();
  GameState_->GameEnded = true;  // neither coins that still fly to the runner nor his last steps count any more
  GameEventSystem::Inst().EndFrame();
}

void RunnerGameLifetime::FinalizeRunSummary() {
  summary_->UnsubscribeToEvents();
  summary_->Coins = GameState_->CurrentRunCollectedCoins();
  summary_->Score = Services().Resolve<ScoreKeeper>().CurrentScore;  // the event of the last points comes a frame later
  summary_->IsHighScoreRun = summary_->Score > HighScore.Get();
  if (summary_->IsHighScoreRun) HighScore.Set(summary_->Score);
}

// Called before the result is shown, so that quitting there loses nothing.
void RunnerGameLifetime::PayForRun() {
  const std::string& id = reports_.Counts().RunID;
  const VNTPlayerData& player = *VNTPlayerData::Instance();
  player.Wallet().AddCurrency("coins", summary_->Coins, CoinsRequest(id));
  if (!summary_->PetEggs.empty()) player.Backpack().GiveThisUserPetEggs(summary_->PetEggs, EggsRequest(id));
  auto& levels = Services().Resolve<AccountLevel::AccountLevelService>();
  const auto way = levels.ProgressToNextLevel();
  summary_->LevelBefore = way.Level;
  summary_->ExperienceBefore = levels.PlayerAccumulatedExperience();
  levels.ApplyRunExperience(summary_->DistanceRan, ExperienceRequest(id));
  if (way.Needs == 0) return;  // at the highest level the result shows no experience
  const auto experience = levels.GetRunExperienceFromDistance(summary_->DistanceRan);
  summary_->BaseExperience = experience.Base;
  summary_->Experience = {experience.Total(), experience.Multiplier};
  summary_->ExperienceWithSeason = {experience.TotalWithSeason(), experience.MultiplierWithSeason};
  summary_->ExperienceToNextLevel = std::max(0, way.Needs - way.Has - experience.Total());
}

Routine RunnerGameLifetime::ShowEndRunUI() {
  runner_->Cleanup();
  runner_->SetPaused(true);
  runner_->SetEnabled(false);
  RunnerHealthDisplay::Instance()->HideAllHearts(false);
  runner_->BodyEffects().StopAll();
  coins_->SetEnabled(false);  // it would lay the coins anew that the result hides
  try {
    AfterRunCameras_->Show(*runner_);
  } catch (const std::exception&) {  // the result must be shown in any case
    LogException(std::current_exception(), "The picture behind the result", this);
  }
  // The result pauses the game, and particles would hang in the air.
  for (auto* const particles : scenes->FindAll<ParticleSystem>()) particles->Stop(ParticleStop::Clear, false);
  // Sounds of guards and obstacles would go on behind the result.
  for (auto* const voice : scenes->FindAll<SoundSource>()) {
    if (voice->SpatialBlend > 0) voice->SetEnabled(false);
  }
  awaitsResult_ = true;
  const auto view = co_await views_->Load<UI::EndGameView>(UI::ViewId::EndGame, [this](UI::EndGameView& result) {
    awaitsResult_ = false;
    result.CloseButtonClicked.Add(this, &RunnerGameLifetime::HandleTitleScreenSelected);
    result.Initialize(summary_);
  });
  if (!view) co_return HandleTitleScreenSelected();
  using enum FTUE::FtueStepSequenceIds;
  const int runs = FinishedRuns();
  if (runs != 1 && runs != 2) co_return;
  FTUE::FTUENamedStep::SendEvent(FTUE::FtueStepNames::EndOfRunScreen,
                                 runs == 1 ? FirstRunFTUESequence : SecondRunFTUESequence);
}

void RunnerGameLifetime::ShowRunSuccessUI() {
  views_->Load<UI::RunnerEndGameMenu>(UI::ViewId::RunnerEndGame, [this](UI::RunnerEndGameMenu& menu) {
    const auto* const lessons = FTUE::FTUEManager::Find();
    const auto& map = BlackBoard::ExplorationScoutRunnerArguments;
    const bool isGoalReached = map && map->GameBoard && map->GameBoard->IsComplete();
    menu.Initialize(runner_->TotalDistanceRan(), !lessons || !lessons->HasAvailableTriggers(), isGoalReached);
    menu.TitleScreenSelected.Add(this, &RunnerGameLifetime::HandleTitleScreenSelected);
    menu.RunAgainSelected.Add(this, [] {
      ITimeScaleManager& time = Services().TimeScaleManager();
      time.SetTimeScale(1);
      if (time.IsPaused()) time.RequestUnpause();
      Services().SceneLoader().LoadAndActivateScene(Scenes::Runner, true);
    });
  });
}

// ---- the way back ----

void RunnerGameLifetime::HandleTitleScreenSelected() {
  Log("[MapBackendManager] RunnerGameLifetime.HandleTitleScreenSelected()");
  using Ads::ApplovinInitializer;
  if (ApplovinInitializer::CanTrack && ApplovinInitializer::LateLoading) Ads::Find()->LateLoadAds();
  ReturnToHub();
}

// The scene may be unloaded at any moment, also while the run is being set up.
void RunnerGameLifetime::OnDestroy() {
  Log("[RunnerGameLifetime] OnDestroy() invoked", this);
  // The result's view can no longer be filled.
  if (awaitsResult_ && views_) views_->PopDownTo(UI::ViewId::EndGame, true);
  ActiveInputActionsInstances::Clear();
  road_.Clear();
  // Services that are components end with their scene.
  if (ServiceLocator::Find<IReviveOffer>()) Services().Unregister<IReviveOffer>();
  if (ServiceLocator::Find<PowerPickupSpawner>()) Services().Unregister<PowerPickupSpawner>();
  if (ActiveInstance() == this) SetActiveInstance(nullptr);
  if (summary_) ExplorationController::SkipHub = false;  // a run that only waited behind the hub has not used it
}

}  // namespace Vantor
