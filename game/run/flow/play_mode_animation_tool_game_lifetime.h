#pragma once
#include "framework/boot/game_lifetime.h"
#include "game/run/coins/track_coin_manager.h"
#include "game/runner/camera/spawn_runner_pawn_camera.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/spawn_runner_pawn.h"
#include "game/track/endless_road.h"
#include "game/track/gifts/power_pickup_spawner.h"

namespace Vantor {

// The run of a scene for developers, who look at animations and stretches: a runner on an endless road with coins and
// gifts, but without hub, guards, display, perks, pets, revives and result.
class PlayModeAnimationToolGameLifetime final : public GameLifetime, public IRunnerGameLifetime {
 public:
  static void Describe(TypeBuilder<PlayModeAnimationToolGameLifetime>& type);
  void OnDestroy() override;

  // ---- for other parts of the game ----
  bool IsRunning() const override { return GameLifetime::IsRunning(); }
  bool SkipHub() const override { return true; }
  RunnerPawnExtension* ActivePawn() const override { return runner_.Get(); }
  int GetCurrentRunMeters() const override;
  TimeSpan TimeSinceStartOfRun() const override { return TimeSpan::FromSeconds(secondsSinceStartOfRun_); }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return lastStretch_; }
  Ref<TrackSegment> ForceRefreshLastTrackSegmentPlayerWasOn() override;
  TrackSystem* ExposeTrackSystem() const override { return road_ ? &road_->System() : nullptr; }
  TrackObjectLifetimeManager* ExposeLifetimeManager() const override { return road_ ? &road_->Objects() : nullptr; }
  Ref<TrackOrchestratorConfiguration> NembraConfigurationAsset() const override;
  void CreateNewTrackLaneFollower() override;
  void HandleEndRun() override { EndGame(); }

 private:
  Routine RunSetup() override;
  void CreateServices();
  int ChooseSeed() const;
  void UpdateRunning() override;
  Routine EnterEnding() override;
  void UpdateEnding() override {}

  Ref<TrackSystemConfiguration> DefaultTrackSystemConfiguration_;
  Ref<BootableSpawnRunnerPawn> SpawnRunnerPawnBootstep_;
  Ref<BootableSpawnRunnerPawnCamera> SpawnRunnerCameraBootstep_;
  Ref<TrackCoinManager> TrackCoinManager_;
  Ref<TrackCoinManagerSettings> TrackCoinManagerSettings_;
  Ref<PowerPickupSpawnerSettings> PowerPickupSpawnerSettings_;
  Ref<SceneObject> RunnerRenderingPrefab_;  // lights the scene
  float DeathAnimationWaitTime_ = 1;  // seconds from the death until the game stands still

  std::unique_ptr<EndlessRoad> road_;
  Ref<RunnerPawnExtension> runner_;
  Ref<TrackSegment> lastStretch_;  // the last one that the runner touched
  double secondsSinceStartOfRun_ = 0;
};

}  // namespace Vantor
