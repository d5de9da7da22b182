#pragma once
#include <memory>

#include "engine/objects/component.h"
#include "game/track/endless_road.h"
#include "game/track/lanes/track_lane_follower_2.h"

namespace Ostrel::Nembra::RunnerMode {

// Moves its object along an endless road. Give it a camera as a child.
class RoadFlight final : public Component, public ITrackSystemGameStateProvider, public IRunStatsProvider {
 public:
  static void Describe(TypeBuilder<RoadFlight>& type);
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override;
  TimeSpan TimeSinceStartOfRun() const override { return {}; }

  Ref<TrackSystemConfiguration> Configuration;
  int Seed = 1;
  float Speed = 12;  // metres a second
  bool ShowsCoins = false;

 private:
  Routine Begin();
  static void LayCoins();

  std::unique_ptr<EndlessRoad> road_;
  std::unique_ptr<TrackLaneFollower2> follower_;
};

}  // namespace Ostrel::Nembra::RunnerMode
