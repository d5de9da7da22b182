#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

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

namespace engine {
class PictureEffects;
}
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
class IntroCameraController;
namespace Enemies {
class GameEscalationData;
}
namespace UI {
class RunnerPawnHUD;
class UIManager;
}  // namespace UI

// State of the last run that stays readable until the next one.
struct PrevRunArtifacts {
  bool IsForcingEndRun = false;  // the player has ended the run in the pause menu
};

// A run until its first step: builds road and runner behind the hub's screen, waits until the player presses Run, and
// leads the runner onto the road. RunnerGameLifetime goes on from there. RoadOfRun, PerksOfRun and ReportsOfRun hold
// the run's road, its perks and its reports to analytics.
class PreparedRun : public GameLifetime, public IRunnerGameLifetime, public IOptionsReceiver {
 public:
  inline static constinit PrevRunArtifacts PrevRun;

  static void Describe(TypeBuilder<PreparedRun>& type);
  void OnCreate() override;

  bool IsRunning() const override { return GameLifetime::IsRunning(); }
  bool IsTestScene() const override { return isTestScene_; }
  bool SkipHub() const override;
  UI::MenuActorPositions* MenuActorPositions() const override { return MenuActorPositions_.Get(); }
  const RunSummaryData* Summary() const { return summary_.get(); }  // null before the first step
  void CreateNewTrackLaneFollower() override;
  static Ref<Enemies::GameEscalationData> ActiveEscalationData();  // null if there is no run
  static void ReturnToHub();  // loads a new hub, without a result

 protected:
  virtual void OnRunnerHeartLoss() = 0;
  virtual void ShowSaveMePopup(std::vector<std::shared_ptr<Power>> activePowers) = 0;
  void PauseIfRunning();
  Routine CountDownAfterVideo();  // before the run goes on
  void EndOnHisFeet();  // ends the run of a runner who has not fallen

  RoadOfRun road_;
  PerksOfRun perks_;
  ReportsOfRun reports_{*this};
  Ref<Vantor::GameState> GameState_;
  Ref<UI::UIManager> views_;
  Ref<UI::RunnerPawnHUD> hud_;
  Ref<RunnerPawnExtension> runner_;
  Ref<VNTTrackCoinManager> coins_;
  Ref<RunnerPawnCamera> camera_;
  Ref<Pets::ActivePetSystem> pet_;
  std::shared_ptr<RunSummaryData> summary_;
  Ref<ExplorationScoutMode::RunOnMap> onMap_;  // null unless the run was started on the map
  // True if the player asked for a pause before the first step, or the window lost the focus then or after a perk was
  // chosen: the run pauses as soon as it can.
  bool pausesLater_ = false;
  bool inPerkChoiceMoment_ = false;

 private:
  Routine RunSetup() final;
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
  Routine GiveUp(std::string problem);

  Ref<BootableSpawnRunnerPawn> SpawnRunnerPawnBootstep_;
  Ref<BootableSpawnRunnerPawnCamera> SpawnRunnerCameraBootstep_;
  Ref<VNTTrackCoinManager> TrackCoinManagerPrefab_;
  Ref<TrackCoinManagerSettings> TrackCoinManagerSettings_;
  Ref<Pets::PetsInRunSettings> Pets_;
  Ref<PowerPickupSpawnerSettings> PowerPickupSpawnerSettings_;
  Ref<UI::MenuActorPositions> MenuActorPositions_;  // positions of runner and pet in the hub
  Ref<IntroCameraController> IntroCameraController_;
  Ref<engine::PictureEffects> GlobalVolume_;  // off at a fair; may be null
  bool OverrideFirstBootScene_ = false;  // keeps the hub's scene loaded during the run

  std::shared_ptr<InputActionsInstance> inputActions_;
  bool isTestScene_ = false;
};

}  // namespace Vantor
