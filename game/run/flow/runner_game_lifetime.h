#pragma once
#include "game/run/flow/prepared_run.h"

namespace Vantor {

class AfterRunCameras;

// One run: from the first step on it updates the run, offers revives, and leads from the last death back to the hub.
// Its scene is loaded anew for every run.
//   prepared_run.h: until the first step
//   runner_game_lifetime.cpp: the run, hearts, revives
//   run_ending.cpp: from the last death to the hub, and interruptions
class RunnerGameLifetime final : public PreparedRun {
 public:
  // For tools: draws perks instead of letting the player choose.
  inline static constinit bool NoPerkChoicesMode = false;

  static void Describe(TypeBuilder<RunnerGameLifetime>& type);
  static RunnerGameLifetime* Active() { return dynamic_cast<RunnerGameLifetime*>(ActiveInstance()); }
  static void OnEnterTutorialTrigger();  // called by triggers on the road at which a lesson waits for the runner

  void OnUpdate() override;
  void OnDestroy() override;
  void OnApplicationFocus(bool focused) override;
  void OnApplicationQuit() override;

  // ---- for other parts of the game ----
  GameState::CurrentGameStateEnum CurrentGameState() const override { return GameState_->CurrentGameState(); }
  RunnerPawnExtension* ActivePawn() const override { return runner_.Get(); }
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

  void HandleEndRun() override;
  void HandlePauseMenuExitButtonClicked() override;
  void ShowRunSuccessUI();  // a short result for runs that reach a destination; so far no run ends by it

 private:
  // ---- the run ----
  void UpdateRunning() override;
  void UpdateEnding() override {}
  void ReportEverySecond();
  void PayQueuedCoins();
  void OnRunnerHeartLoss() override;
  void UpdateCauseOfDeathString();
  void ShowSaveMePopup(std::vector<std::shared_ptr<Power>> activePowers) override;
  Routine OfferRevive(std::vector<std::shared_ptr<Power>> activePowers);
  void HandleReviveSuccessful();
  Routine PostReviveSequence();

  // ---- run_ending.cpp ----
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

  float DeathAnimationWaitTime_ = 1;  // seconds from the last death to the result
  // Templates of the numbers for points won and for hit points that a guard has lost.
  Ref<ScoreFloater> ScoreFloater_, DamageText_;
  Ref<SceneObject> HubPlace_;  // the hub's surroundings; destroyed when out of sight
  Ref<Vantor::AfterRunCameras> AfterRunCameras_;

  double secondsSinceStartOfRun_ = 0;
  double lastSecond_ = 0;  // game time of the last event EverySecond
  double lastKept_ = 0;  // real time of the last KeepRun
  bool isClosed_ = false;  // the run has been reported
  bool awaitsResult_ = false;  // the result's view is being loaded
};

}  // namespace Vantor
