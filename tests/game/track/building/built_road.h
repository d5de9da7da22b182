#pragma once
#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/assets.h"
#include "engine/text/format.h"
#include "framework/random/system_random.h"
#include "framework/values/data_tables_collection.h"
#include "game/runner/motion/acceleration_settings.h"
#include "game/track/building/track_asset_manager.h"
#include "game/track/nembra_default_assets.h"
#include "game/track/track_lane_follower_2.h"
#include "game/track/track_object_lifetime_manager.h"
#include "game/track/track_system.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {

// The game's own road, which is planned, built and taken away around a runner who goes on and on.
//   BuiltRoad road;
//   road.RunTo(500);
class BuiltRoad final : public ITrackSystemGameStateProvider, public IRunStatsProvider {
 public:
  explicit BuiltRoad(int seed = 7, float speed = 15) : random_(seed), trackRandom_(seed) {
    ServiceLocator& services = ServiceLocator::Current();
    services.Register(assets->Find<DataTablesCollection>("tables/data_tables"));
    services.Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    assets->AddText("even_speed", Format(R"({"type": "AccelerationSettingsAsset",
                                             "Settings": {"StartingSpeed": {0}, "FinalSpeed": {0} } })",
                                         speed));
    World.motor().AccelerationConfig = assets->Find<AccelerationSettingsAsset>("even_speed");
    World.motor().SetNaturalRunnerSpeed(speed);

    const Ref configuration = assets->Find<TrackSystemConfiguration>("track/roads/system");
    Layout->LayoutRootUpdated.Add([this] { Objects->UpdateTrackRootNode(Layout->Root()); });
    Assets = std::make_unique<TrackAssetManager>(Layout);
    Objects = std::make_unique<TrackObjectLifetimeManager>(nullptr, *Assets, *this, configuration->StartingPosition,
                                                           random_, *configuration);
    System = std::make_unique<TrackSystem>(random_, trackRandom_, *this, *this, configuration, Layout);
  }

  // Until there is road enough to run on.
  void Begin() {
    World.runner().Owner().SetActive(false);  // who stands on nothing
    do {
      System->PlanTrackPreTheme();
      while (!Assets->AllNodesLoadedTheme()) World.Frames(1);
      System->PlanTrackPostTheme();
      do {
        Objects->UpdateRunning(true);
      } while (!Objects->HasBuiltEnoughPlannedTrack());
      System->BuildTrigger().ResetState();
    } while (System->BuildTrigger().TrackShouldBeBuilt());
    World.runner().Owner().SetActive(true);
    follower_ = std::make_shared<TrackLaneFollower2>(Objects->TrackTrackLanes2(), Layout->Root()->Position);
    World.runner().SetTrackLaneFollower(follower_);
  }

  // What a run does in each frame.
  void Update() {
    System->CleanUpLayoutUpToPlayer();
    if (!System->BuildTrigger().TrackShouldBeBuilt()) {
      System->StyleSegments();
    } else if (!Objects->IsBuildingSegment()) {
      System->PlanTrack();
      System->BuildTrigger().ResetState();
    }
    Objects->UpdateRunning(false);
    Objects->UpdateRunning(false);
  }

  TrackLaneFollower2& Follower() const { return *follower_; }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override {
    return follower_ ? follower_->CurrentTrackSegment() : nullptr;
  }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }

  RunnerWorld World{{.Ground = false}};
  const std::shared_ptr<TrackLayout> Layout = std::make_shared<TrackLayout>();
  std::unique_ptr<TrackAssetManager> Assets;
  std::unique_ptr<TrackObjectLifetimeManager> Objects;
  std::unique_ptr<TrackSystem> System;

 private:
  SystemRandomRandomNumberGenerator random_, trackRandom_;
  std::shared_ptr<TrackLaneFollower2> follower_;
};

}  // namespace Ostrel::Nembra::RunnerMode
