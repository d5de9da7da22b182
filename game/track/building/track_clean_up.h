#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/data/event.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/spline/track_lanes.h"

namespace Ostrel::Nembra::GameCore {
class GameObjectPoolCollection;
}

namespace Ostrel::Nembra::RunnerMode {

class TrackLanes2;

// The lanes of the whole road in a form that tools can edit, with the nodes that each segment brought.
struct EditableLanes {
  void Remove(const TrackSegment& segment, bool isJustLeft);

  std::shared_ptr<Track::Spline::TrackLanes> Lanes;  // null in runs
  std::unordered_map<const TrackSegment*, std::vector<TrackLaneNode*>> SegmentToFusedNodes;
  // Of the segment that the runner has just left; they stay until the next one is removed.
  std::vector<TrackLaneNode*> ParentNodesToRemove;
};

// Removes the road that the runner has left behind or did not take: its lanes at once, its looks a few each frame.
class TrackCleanUp {
 public:
  TrackCleanUp(TrackLanes2& lanes, GameObjectPoolCollection& lookPools) : lanes_(lanes), lookPools_(lookPools) {}

  // Call once a frame. `mayStartAgain` keeps the segment directly behind, on which the runner may be set back. The
  // looks of removed stretches return to their pools within `secondsForLooks`.
  static constexpr float SecondsWithoutNewLooks = 5;
  void Update(const Ref<TrackSegment>& runnersSegment, Vec3 runner, bool mayStartAgain,
              float secondsForLooks = SecondsWithoutNewLooks);
  void CleanUpReferences();  // removes everything that still waits, at once

  EditableLanes TrackTrackLanes;
  Event<TrackSegment&> SegmentIsDisposed;  // called in the frame in which the segment is destroyed

 private:
  void RemoveOldSegments(TrackSegment& runnersSegment);
  void Remove(const Ref<TrackSegment>& segment, bool isJustLeft = false);
  void ReturnLooks(float seconds);

  TrackLanes2& lanes_;
  GameObjectPoolCollection& lookPools_;
  Ref<TrackSegment> lastSeen_;  // segment below the runner in the last frame
  Ref<TrackSegment> justLeft_;  // directly behind the runner, who may still touch its end
  Vec3 runnerWhenLeft_{0};
  std::vector<Ref<TrackSegment>> toClean_;  // segments whose looks still return to their pools; the last one is next
};

}  // namespace Ostrel::Nembra::RunnerMode
