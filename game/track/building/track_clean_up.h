#pragma once
#include <vector>

#include "engine/data/event.h"
#include "game/track/blueprints/track_segment.h"

namespace Ostrel::Nembra::GameCore {
class GameObjectPoolCollection;
}

namespace Ostrel::Nembra::RunnerMode {

class TrackLanes2;

// Removes the road that the runner has left behind or did not take: its lanes at once, its looks a few each frame.
class TrackCleanUp {
 public:
  TrackCleanUp(TrackLanes2& lanes, GameObjectPoolCollection& lookPools) : lanes_(lanes), lookPools_(lookPools) {}

  // Call once a frame. `mayStartAgain` keeps the segment directly behind, on which the runner may be set back.
  void Update(const Ref<TrackSegment>& runnersSegment, Vec3 runner, bool mayStartAgain);
  void CleanUpReferences();  // removes everything that still waits, at once

  Event<TrackSegment&> SegmentIsDisposed;  // called in the frame in which the segment is destroyed

 private:
  void RemoveOldSegments(TrackSegment& runnersSegment);
  void Remove(const Ref<TrackSegment>& segment);
  void ReturnLooks();

  TrackLanes2& lanes_;
  GameObjectPoolCollection& lookPools_;
  Ref<TrackSegment> lastSeen_;  // segment below the runner in the last frame
  Ref<TrackSegment> justLeft_;  // directly behind the runner, who may still touch its end
  Vec3 runnerWhenLeft_{0};
  std::vector<Ref<TrackSegment>> toClean_;  // segments whose looks still return to their pools; the last one is next
};

}  // namespace Ostrel::Nembra::RunnerMode
