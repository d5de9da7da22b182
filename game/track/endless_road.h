#pragma once
#include <memory>

#include "engine/routines/routine.h"
#include "framework/random/system_random.h"
#include "game/track/building/track_asset_manager.h"
#include "game/track/building/track_object_lifetime_manager.h"
#include "game/track/planning/track_system.h"

namespace Ostrel::Nembra::RunnerMode {

// Plans a road, builds it ahead of the runner and removes it behind. Equal seeds give equal roads.
//   while (!road.Begin()) co_await NextFrame();
//   road.Update();  // once a frame from then on
class EndlessRoad {
 public:
  EndlessRoad(Ref<TrackSystemConfiguration> configuration, int seed, ITrackSystemGameStateProvider& gameStateProvider,
              IRunStatsProvider& runStatsProvider);
  ~EndlessRoad();  // removes the road from the scene

  // Loads themes and builds the first stretches, one step each call; true once the runner can start.
  bool Begin() { return !start_.Step(); }
  void Update();
  bool ForceBuildTrackOnNextUpdate = false;  // plans more road once, even if there is enough

  TrackLayout& Layout() const { return *layout_; }
  TrackAssetManager& Assets() { return assets_; }
  TrackObjectLifetimeManager& Objects() { return objects_; }
  TrackSystem& System() { return system_; }

 private:
  static Routine BuildStart(EndlessRoad* road);
  void BeginInAnotherLand();  // replaces a missing theme of the first stretch
  void PaintNextSky();

  SystemRandomRandomNumberGenerator random_, trackRandom_;
  std::shared_ptr<TrackLayout> layout_ = std::make_shared<TrackLayout>();
  TrackAssetManager assets_;
  TrackObjectLifetimeManager objects_;
  TrackSystem system_;
  int here_ = -1;  // id of the stretch from which PaintNextSky last looked ahead
  Routine start_ = BuildStart(this);
};

}  // namespace Ostrel::Nembra::RunnerMode
