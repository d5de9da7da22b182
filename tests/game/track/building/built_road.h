/*
 * Sets up the game's endless road with a test runner on it, and answers the road's questions about
 * the run in place of the game. The constructor prepares speed and settings, makes the road, steps
 * the world until the road has begun, then places the runner and gives it a lane follower. From
 * then on a test calls Frame, which updates the road, then the guards if there are some, and then
 * steps the world. Stretch queries go through the follower, distances through the runner.
 */
#pragma once
#include <memory>

#include "coins/coin_world.h"
#include "engine/data/assets.h"
#include "engine/text/format.h"
#include "framework/values/data_tables_collection.h"
#include "game/fallback_settings_assets.h"
#include "game/guards/enemy_director.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/endless_road.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "game/track/runner/acceleration_settings.h"
#include "game/track/themes/nembra_default_assets.h"
#include "powers/powers_of_the_game.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {

// The game's own road, with a runner at its beginning.
class BuiltRoad final : public Vantor::IRunnerGameLifetime {
 public:
  static constexpr float AsInTheGame = 0;  // a speed that rises as in the game

  explicit BuiltRoad(int seed = 7, float speed = 15, bool coins = false, bool guards = false) {
    ServiceLocator& services = Services();
    services.Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    // Zero or less leaves the motor as it is, which is how AsInTheGame works.
    if (speed > 0) RunEvenly(speed);
    if (coins) Vantor::LayCoinsFor(World.runner());

    // The road gets this object in two roles while follower_ is still null, so questions about the
    // current stretch are answered with null until the constructor's last line.
    Road =
        std::make_unique<EndlessRoad>(assets->Find<TrackSystemConfiguration>("track/roads/system"), seed, *this, *this);
    SetActiveInstance(this);
    if (guards) {
      Vantor::FetchPowers();  // for the gifts, behind which guards may stand
      Services().Register(
          std::make_shared<PowerPickupSpawner>(*assets->Find<PowerPickupSpawnerSettings>("track/gifts/looks")));
      const auto danger = Vantor::FallbackSettingsAssets::ForType<Vantor::Enemies::EnemyGameplaySettings>();
      Guards.emplace(danger, assets->Find<TrackSystemConfiguration>("track/roads/system")->OrchestratorConfig);
    }
    World.runner().Owner().SetActive(false);  // the runner would fall while no floor is built
    while (!Road->Begin()) World.Frames(1);
    World.runner().Owner().SetActive(true);
    // The follower starts from the runner's position, so the runner has to be moved before the
    // follower is made.
    World.runner().Owner().SetPosition(Road->Layout().Root()->Position);
    CreateNewTrackLaneFollower();
  }
  // Guards go first, while this is still the active instance. Road follows after this body, and
  // World outlives it because it is declared earlier.
  ~BuiltRoad() override {
    Guards.reset();
    SetActiveInstance(nullptr);
  }

  void Frame() {
    Road->Update();
    if (Guards) Guards->UpdateTick();
    World.Frames(1);
  }

  TrackLaneFollower2& Follower() const { return *follower_; }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override {
    return follower_ ? follower_->CurrentTrackSegment() : nullptr;
  }
  Ref<TrackSegment> GetCurrentTrackSegment() const override { return GetLastTrackSegmentPlayerWasOn(); }
  // Null before the road is made and again after a test has reset Road.
  TrackSystem* ExposeTrackSystem() const override { return Road ? &Road->System() : nullptr; }
  TrackObjectLifetimeManager* ExposeLifetimeManager() const override { return Road ? &Road->Objects() : nullptr; }
  Vantor::GameLifetimeAnalytics* Analytics() const override { return &Counts; }
  Vantor::RunnerPawnExtension* ActivePawn() const override { return &World.runner(); }
  // The fraction is cut off: 12.9 metres count as 12.
  int GetCurrentRunMeters() const override { return static_cast<int>(World.runner().TotalDistanceRan()); }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }
  void CreateNewTrackLaneFollower() override {
    follower_ = std::make_shared<TrackLaneFollower2>(Road->Objects().TrackTrackLanes2(), World.runner().Position());
    World.runner().SetTrackLaneFollower(follower_);
  }
  void HandleEndRun() override {}

  RunnerWorld World{{.Ground = false}};
  // Mutable because Analytics is const but hands out a pointer that allows changes.
  mutable Vantor::GameLifetimeAnalytics Counts;
  std::unique_ptr<EndlessRoad> Road;
  std::optional<Vantor::Enemies::EnemyDirector> Guards;  // set if the constructor was asked for guards

 private:
  void RunEvenly(float speed) {
    // Both speeds take the same number, so 15 gives a run from 15 to 15, without acceleration.
    assets->AddText("even_speed", Format(R"({"type": "AccelerationSettingsAsset",
                                             "Settings": {"StartingSpeed": {0}, "FinalSpeed": {0} } })",
                                         speed));
    World.motor().AccelerationConfig = assets->Find<AccelerationSettingsAsset>("even_speed");
    World.motor().SetNaturalRunnerSpeed(speed);
  }

  std::shared_ptr<TrackLaneFollower2> follower_;
};

}  // namespace Ostrel::Nembra::RunnerMode
