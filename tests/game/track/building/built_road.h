#pragma once
#include <memory>

#include "engine/data/assets.h"
#include "engine/text/format.h"
#include "framework/values/data_tables_collection.h"
#include "game/runner/motion/acceleration_settings.h"
#include "game/track/endless_road.h"
#include "game/track/nembra_default_assets.h"
#include "game/track/track_lane_follower_2.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {

// The game's own road around a runner who stands at its beginning.
class BuiltRoad final : public ITrackSystemGameStateProvider, public IRunStatsProvider {
 public:
  explicit BuiltRoad(int seed = 7, float speed = 15) {
    ServiceLocator& services = ServiceLocator::Current();
    services.Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    assets->AddText("even_speed", Format(R"({"type": "AccelerationSettingsAsset",
                                             "Settings": {"StartingSpeed": {0}, "FinalSpeed": {0} } })",
                                         speed));
    World.motor().AccelerationConfig = assets->Find<AccelerationSettingsAsset>("even_speed");
    World.motor().SetNaturalRunnerSpeed(speed);

    Road =
        std::make_unique<EndlessRoad>(assets->Find<TrackSystemConfiguration>("track/roads/system"), seed, *this, *this);
    World.runner().Owner().SetActive(false);  // there is nothing to stand on
    while (!Road->Begin()) World.Frames(1);
    World.runner().Owner().SetActive(true);
    follower_ =
        std::make_shared<TrackLaneFollower2>(Road->Objects().TrackTrackLanes2(), Road->Layout().Root()->Position);
    World.runner().SetTrackLaneFollower(follower_);
  }

  TrackLaneFollower2& Follower() const { return *follower_; }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override {
    return follower_ ? follower_->CurrentTrackSegment() : nullptr;
  }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }

  RunnerWorld World{{.Ground = false}};
  std::unique_ptr<EndlessRoad> Road;

 private:
  std::shared_ptr<TrackLaneFollower2> follower_;
};

}  // namespace Ostrel::Nembra::RunnerMode
