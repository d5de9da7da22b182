#pragma once
#include <memory>

#include "framework/random/system_random.h"
#include "game/track/building/track_asset_manager.h"
#include "game/track/building/track_object_lifetime_manager.h"
#include "game/track/planning/track_system.h"

namespace Ostrel::Nembra::RunnerMode {

// Plans a road, builds it ahead of somebody who runs, and takes it away behind. Equal seeds give equal roads.
//   while (!road.Begin()) co_await NextFrame();
//   road.Update();  // once a frame from then on
class EndlessRoad {
 public:
  EndlessRoad(Ref<TrackSystemConfiguration> configuration, int seed, ITrackSystemGameStateProvider& gameStateProvider,
              IRunStatsProvider& runStatsProvider);
  ~EndlessRoad();  // nothing of it stays in the scene

  // True once there is road enough to run on. Until then its lands are being loaded.
  bool Begin();
  void Update();

  TrackLayout& Layout() const { return *layout_; }
  TrackAssetManager& Assets() { return assets_; }
  TrackObjectLifetimeManager& Objects() { return objects_; }
  TrackSystem& System() { return system_; }

 private:
  bool Build();  // the road to begin with
  bool BeginInAnotherLand();  // true once that one is loaded
  void PaintNextSky();

  SystemRandomRandomNumberGenerator random_, trackRandom_;
  std::shared_ptr<TrackLayout> layout_ = std::make_shared<TrackLayout>();
  TrackAssetManager assets_;
  TrackObjectLifetimeManager objects_;
  TrackSystem system_;
  std::size_t landsRead_ = 0;
  bool isPlanned_ = false;  // and waits for its lands
  bool isBuilt_ = false;
  int here_ = -1;  // id of the stretch from which the way ahead was last looked at
};

}  // namespace Ostrel::Nembra::RunnerMode
