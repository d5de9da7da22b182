#pragma once
#include <vector>

#include "engine/data/event.h"
#include "game/track/blueprints/track_segment.h"

namespace Ostrel::Nembra::GameCore {
class GameObjectPoolCollection;
}

namespace Ostrel::Nembra::RunnerMode {

class TrackLanes2;

// Takes away the road that the runner has left behind or did not take: its lanes at once, its looks a few each frame.
class TrackCleanUp {
 public:
  TrackCleanUp(TrackLanes2& lanes, GameObjectPoolCollection& lookPools) : lanes_(lanes), lookPools_(lookPools) {}

  // Once a frame. Who may start a stretch again finds the one before it, too.
  void Update(const Ref<TrackSegment>& runnersSegment, Vec3 runner, bool mayStartAgain);
  void CleanUpReferences();  // takes away at once what it still had to do

  Event<TrackSegment&> SegmentIsDisposed;  // destroyed in this frame

 private:
  void FindWhatIsLeft(TrackSegment& runnersSegment);
  void Remove(const Ref<TrackSegment>& segment);
  void ReturnLooks();

  TrackLanes2& lanes_;
  GameObjectPoolCollection& lookPools_;
  Ref<TrackSegment> lastSeen_;  // under the runner
  Ref<TrackSegment> justLeft_;  // directly behind: the runner may still touch its end
  Vec3 runnerWhenLeft_{0};
  std::vector<Ref<TrackSegment>> toClean_;  // the latest first
};

}  // namespace Ostrel::Nembra::RunnerMode
