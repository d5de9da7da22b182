/*
 * Holds the state of the current run and answers for it through two interfaces, one for the run
 * and its figures, one for the revive offer. Many answers come straight from road_, follower_ or
 * runner_, which the run's routine fills and empties, so they change from run to run and can be
 * null in between. hasEnded_ links the two sides: HandleEndRun sets it, IsRunning reads it, and
 * the routine waits for it.
 */
#pragma once
#include <memory>

#include "engine/ui/label.h"
#include "game/run/coins/vnt_track_coin_manager.h"
#include "game/runner/camera/runner_pawn_camera.h"
#include "game/runner/revive/revive_offer.h"
#include "game/runner/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/spawn_runner_pawn.h"
#include "game/track/endless_road.h"
#include "game/track/lanes/track_lane_follower_2.h"

namespace Vantor {

// A run without a hub: somebody runs on the endless road, gets up once, and runs until the last heart is gone and the
// next run begins.
class CausewayRun final : public Component, public IRunnerGameLifetime, public IReviveOffer {
 public:
  static void Describe(TypeBuilder<CausewayRun>& type);
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

  RunnerPawnExtension* Runner() const { return runner_.Get(); }  // null between two runs
  RunnerPawnExtension* ActivePawn() const override { return runner_.Get(); }
  // Needs a standing road, as road_ is not tested here; ExposeTrackSystem and
  // ExposeLifetimeManager give null when there is none.
  EndlessRoad& Road() const { return *road_; }

  // False as soon as the run has ended, though the runner still stands for the two seconds in
  // which the result is shown.
  bool IsRunning() const override { return runner_ && !hasEnded_; }
  int GetCurrentRunMeters() const override;
  Ref<TrackSegment> GetCurrentTrackSegment() const override { return GetLastTrackSegmentPlayerWasOn(); }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override;
  TimeSpan TimeSinceStartOfRun() const override { return TimeSpan::FromSeconds(seconds_); }
  Ref<RunnerPawnCamera> RunnerVirtualCamera() const override { return Camera_; }
  TrackSystem* ExposeTrackSystem() const override { return road_ ? &road_->System() : nullptr; }
  Ref<TrackOrchestratorConfiguration> NembraConfigurationAsset() const override {
    return Configuration_->OrchestratorConfig;
  }
  ITrackCoinManager* CoinManager() const override { return Coins_.Get(); }
  int CoinsCollectedThisRun() const override;
  TrackObjectLifetimeManager* ExposeLifetimeManager() const override { return road_ ? &road_->Objects() : nullptr; }
  void CreateNewTrackLaneFollower() override;
  void HandleEndRun() override { hasEnded_ = true; }

  int ReviveFreeAmount() const override { return 1; }
  int ReviveWithAdAmount() const override { return 0; }
  // One free revival: a count of 0 gives true, 1 gives false. The second count plays no part.
  bool ShouldShowRevivePopup(int timesRevivedFree, int) const override { return timesRevivedFree < 1; }

 private:
  void ProvideServices();
  Routine RunAgainAndAgain();
  void PutRunnerOnRoad();
  Routine HelpUp();
  void TakeAway();
  void ShowFigures();

  Ref<TrackSystemConfiguration> Configuration_;
  int Seed_ = 0;  // of the first road; 0: another one each time
  int Hearts_ = 3;
  Ref<BootableSpawnRunnerPawn> Runners_;
  Ref<RunnerPawnCamera> Camera_;
  Ref<SceneObject> Notice_;  // shown between two runs
  Ref<Label> Metres_, CoinsTaken_, HeartsLeft_, Result_;
  Ref<VNTTrackCoinManager> Coins_;

  // Declared before follower_: members are destroyed in reverse order, so the follower goes first,
  // as in TakeAway.
  std::unique_ptr<EndlessRoad> road_;
  std::shared_ptr<TrackLaneFollower2> follower_;
  Ref<RunnerPawnExtension> runner_;
  double seconds_ = 0;
  bool hasEnded_ = false;
  int coinsBefore_ = 0;  // of earlier runs
  int metresShown_ = -1, coinsShown_ = -1, heartsShown_ = -1;
};

}  // namespace Vantor
