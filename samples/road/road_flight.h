/*
 * Declares the component that flies over a track it generates as it goes. It also serves as the
 * source of game state and run statistics for the track classes, which receive it on construction.
 * The helpers it owns are built in OnStart and released in OnDestroy.
 */
#pragma once
#include <memory>

#include "engine/objects/component.h"
#include "framework/random/system_random.h"
#include "game/track/building/track_asset_manager.h"
#include "game/track/track_lane_follower_2.h"
#include "game/track/track_object_lifetime_manager.h"
#include "game/track/track_system.h"

namespace Ostrel::Nembra::RunnerMode {

// Plans and builds an endless road, and flies its object along the lanes: the camera hangs below.
class RoadFlight final : public Component, public ITrackSystemGameStateProvider, public IRunStatsProvider {
 public:
  static void Describe(TypeBuilder<RoadFlight>& type);
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override;
  // Constantly zero, as no run time is kept here.
  TimeSpan TimeSinceStartOfRun() const override { return {}; }
  float Metres() const { return metres_; }
  // This and Objects are valid from OnStart until OnDestroy; outside that span there is nothing to
  // refer to.
  TrackSystem& System() const { return *system_; }
  TrackObjectLifetimeManager& Objects() const { return *objects_; }

 private:
  Routine Begin();
  void UpdateTrack();

  Ref<TrackSystemConfiguration> Configuration_;
  int Seed_ = 1;
  float Speed_ = 12;  // metres a second

  // Declared in order of dependence. Members are destroyed from the last to the first, which
  // matches OnDestroy.
  std::unique_ptr<SystemRandomRandomNumberGenerator> random_, trackRandom_;
  std::shared_ptr<TrackLayout> layout_;
  std::unique_ptr<TrackAssetManager> assets_;
  std::unique_ptr<TrackObjectLifetimeManager> objects_;
  std::unique_ptr<TrackSystem> system_;
  std::unique_ptr<TrackLaneFollower2> follower_;
  float metres_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
