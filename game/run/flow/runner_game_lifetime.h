#pragma once
#include <memory>
#include <optional>

#include "framework/boot/game_lifetime.h"
#include "game/account/records/options_applier.h"
#include "game/game_state.h"
#include "game/run/coins/vnt_track_coin_manager.h"
#include "game/run/flow/perks_of_run.h"
#include "game/run/flow/reports_of_run.h"
#include "game/run/flow/road_of_run.h"
#include "game/run/run_summary_data.h"
#include "game/runner/camera/spawn_runner_pawn_camera.h"
#include "game/runner/input/input_actions_instance.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/spawn_runner_pawn.h"

namespace Ostrel::Nembra::RunnerMode {
class PowerPickupSpawnerSettings;
}

namespace Vantor {

namespace Pets {
class PetsInRunSettings;
}
namespace ExplorationScoutMode {
class RunOnMap;
}
class AfterRunCameras;
class IntroCameraController;
namespace Enemies {
class GameEscalationData;
}
namespace UI {
class EndGameView;
class RunnerPawnHUD;
class SaveMePopup;
class UIManager;
}  // namespace UI

// State of the last run that stays readable until the next one.
struct PrevRunArtifacts {
  bool IsForcingEndRun = false;  // the player has ended the run in the pause menu
};

// One run: builds road and runner behind the hub's screen, waits until the player presses Run, updates the run, offers
// revives, and leads from the last death back to the hub. Its scene is loaded anew for every run.
//   run_set_up.cpp: until the first step
//   runner_game_lifetime.cpp: the run, hearts, revives
//   run_ending.cpp: from the last death to the hub, and interruptions
// RoadOfRun, PerksOfRun and ReportsOfRun hold the run's road, its perks and its reports to analytics.
class RunnerGameLifetime final : public GameLifetime, public IRunnerGameLifetime, public IOptionsReceiver {
 public:
  inline static constinit PrevRunArtifacts PrevRun;
  // For tools: draws perks instead of letting the player choose.
  inline static constinit bool NoPerkChoicesMode = false;

  static void Describe(TypeBuilder<RunnerGameLifetime>& type);
  static RunnerGameLifetime* Active() { return dynamic_cast<RunnerGameLifetime*>(ActiveInstance()); }
  static void OnEnterTutorialTrigger();  // called by triggers on the road at which a lesson waits for the runner

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void OnApplicationFocus(bool focused) override;
  void OnApplicationQuit() override;

  // ---- for other parts of the game ----
  bool IsRunning() const override { return GameLifetime::IsRunning(); }
  bool IsTestScene() const override { return isTestScene_; }
  GameState::CurrentGameStateEnum CurrentGameState() const override { return GameState_->CurrentGameState(); }
  RunnerPawnExtension* ActivePawn() const override { return runner_.Get(); }
  const RunSummaryData* Summary() const { return summary_.get(); }  // null before the first step
  int GetCurrentRunMeters() const override;
  int CoinsCollectedThisRun() const override { return GameState_->CurrentRunCollectedCoins(); }
  int PetEggsCollectedThisRun() const override;
  std::string RunnerLastCauseOfDeath() const override { return GameState_->LastCauseOfDeath; }
  TimeSpan TimeSinceStartOfRun() const override { return TimeSpan::FromSeconds(secondsSinceStartOfRun_); }

  std::shared_ptr<TrackLayoutNode> GetCurrentTrackLayoutNode() const override;
  Ref<TrackSegment> GetCurrentTrackSegment() const override;
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return road_.LastStretch(); }
  Ref<TrackSegment> ForceRefreshLastTrackSegmentPlayerWasOn() override;
  bool MayStartStretchAgain() const override { return runner_ && runner_->PreventsDeathFtue(); }
  TrackSystem* ExposeTrackSystem() const override { return road_.Track() ? &road_.Track()->System() : nullptr; }
  TrackObjectLifetimeManager* ExposeLifetimeManager() const override {
    return road_.Track() ? &road_.Track()->Objects() : nullptr;
  }
  Ref<TrackOrchestratorConfiguration> NembraConfigurationAsset() const override { return road_.Orchestrator(); }
  Ref<TrackSystemConfiguration> ExposeTrackSystemConfig() const override { return road_.AuthoredConfiguration(); }
  static Ref<Enemies::GameEscalationData> ActiveEscalationData();  // null if there is no run

  Ref<Vantor::PlayerData> PlayerData() const override;
  GameLifetimeAnalytics* Analytics() const override { return &reports_.Counts(); }
  static std::string GetSegmentNameFromTrackSegment(const TrackSegment* segment);

  ITrackCoinManager* CoinManager() const override { return coins_.Get(); }
  Enemies::EnemyGameplayManager* EnemyManager() const override;
  const Enemies::EnemyGameplaySettings* EnemyGameplaySettings() const override;
  Enemies::ChaserGameplayManager* Chaser() const override { return road_.Chaser(); }
  Pets::ActivePetSystem* ActivePet() const override;
  Ref<ScoreFloater> ScoreFloaterPrefab() const override { return ScoreFloater_; }
  Ref<ScoreFloater> DamageTextPrefab() const override { return DamageText_; }
  Ref<RunnerPawnCamera> RunnerVirtualCamera() const override { return camera_; }
  bool SkipHub() const override;
  UI::MenuActorPositions* MenuActorPositions() const override { return MenuActorPositions_.Get(); }

  HazardTypes CurrentPoisonType() const override;
  void AddCoins(int coins) override;
  void AddPetFood(int amount) override;
  void ShowCoinBonus() override;
  void ShowScoreBonus() override;

  bool InPerkChoiceMoment() const override { return inPerkChoiceMoment_; }
  void SetInPerkChoiceMoment(bool on) override;
  Perks::PerksDeck* CurrentPerksDeck() const override { return perks_.Deck(); }
  void ShowPerkChoice() override;
  void LogPickUp(const std::string& what) override { reports_.LogPickUp(what, ""); }

  void CreateNewTrackLaneFollower() override;
  void HandleEndRun() override;
  void HandlePauseMenuExitButtonClicked() override;
  static void ReturnToHub();  // loads a new hub, without a result
  void ShowRunSuccessUI();  // a short result for runs that reach a destination; so far no run ends by it

 private:
  // ---- run_set_up.cpp ----
  Routine RunSetup() override;
  Routine PrepareHub();
  Routine WaitFor(std::string what, std::function<bool()> there);
  void InitializeSetupValues();
  void CreateServices();
  void CreateGifts();
  Routine CreatePawn();
  void ListenToKeys();
  void CreatePet();
  void BringPet();
  Routine CreatePawnCamera();
  void ApplyOptions(const OptionsSaveData& options) override;
  void FinishPawnSetup();
  void PrepareRunnerForRoad();  // called again when the run changes roads
  void OnCharacterChanged(const std::string& characterId);
  Routine ShowHub();
  Routine AnimateRunIntro();
  Routine LoadHud();
  Routine HearPauseUntilFirstStep();
  Routine OfferVideos();
  void KeepScore();
  void BeginGameplay();
  void FollowMap();
  void BeginLessons();
  void ActivateGivenPowers();
  Vec3 RunStart() const;
  Routine GiveUp(std::string problem);

  // ---- the run ----
  void UpdateRunning() override;
  void UpdateEnding() override {}
  void EndOnHisFeet();  // ends the run of a runner who has not fallen
  void ReportEverySecond();
  void PayQueuedCoins();
  void OnRunnerHeartLoss();
  void UpdateCauseOfDeathString();
  void ShowSaveMePopup(std::vector<std::shared_ptr<Power>> activePowers);
  Routine OfferRevive(std::vector<std::shared_ptr<Power>> activePowers);
  void HandleReviveSuccessful();
  Routine PostReviveSequence();
  Routine CountDownAfterVideo();  // before the run goes on

  // ---- run_ending.cpp ----
  void PauseIfRunning();
  Routine EnterEnding() override;
  void CountRun();
  void RememberLand() const;
  void CloseRun(const std::string& reason = "");
  void StopInput();
  void CountLastGains();
  void FinalizeRunSummary();
  void PayForRun();
  void KeepRunNowAndThen();
  void KeepRun(bool isFinal = false) const;
  Routine ShowEndRunUI();
  void HandleTitleScreenSelected();

  Ref<BootableSpawnRunnerPawn> SpawnRunnerPawnBootstep_;
  Ref<BootableSpawnRunnerPawnCamera> SpawnRunnerCameraBootstep_;
  Ref<VNTTrackCoinManager> TrackCoinManagerPrefab_;
  Ref<TrackCoinManagerSettings> TrackCoinManagerSettings_;
  Ref<Pets::PetsInRunSettings> Pets_;
  Ref<PowerPickupSpawnerSettings> PowerPickupSpawnerSettings_;
  RoadOfRun road_;
  PerksOfRun perks_;
  float DeathAnimationWaitTime_ = 1;  // seconds from the last death to the result
  Ref<Vantor::GameState> GameState_;
  // Templates of the numbers for points won and for hit points that a guard has lost.
  Ref<ScoreFloater> ScoreFloater_, DamageText_;
  Ref<SceneObject> HubPlace_;  // the hub's surroundings; destroyed when out of sight
  Ref<UI::MenuActorPositions> MenuActorPositions_;  // positions of runner and pet in the hub
  Ref<IntroCameraController> IntroCameraController_;
  Ref<Vantor::AfterRunCameras> AfterRunCameras_;
  bool OverrideFirstBootScene_ = false;  // keeps the hub's scene loaded during the run

  std::shared_ptr<InputActionsInstance> inputActions_;
  Ref<UI::UIManager> views_;
  Ref<UI::RunnerPawnHUD> hud_;
  Ref<RunnerPawnExtension> runner_;
  Ref<VNTTrackCoinManager> coins_;
  Ref<RunnerPawnCamera> camera_;
  Ref<Pets::ActivePetSystem> pet_;
  std::shared_ptr<RunSummaryData> summary_;
  Ref<ExplorationScoutMode::RunOnMap> onMap_;  // null unless the run was started on the map
  ReportsOfRun reports_{*this};

  double secondsSinceStartOfRun_ = 0;
  double lastSecond_ = 0;  // game time of the last event EverySecond
  double lastKept_ = 0;  // real time of the last KeepRun
  // True if the player asked for a pause before the first step, or the window lost the focus then or after a perk was
  // chosen: the run pauses as soon as it can.
  bool pausesLater_ = false;
  bool inPerkChoiceMoment_ = false;
  bool isClosed_ = false;  // the run has been reported
  bool awaitsResult_ = false;  // the result's view is being loaded
  bool isTestScene_ = false;
};

}  // namespace Vantor
