#pragma once
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

// Sets the position of a planned stretch in the world, so that its lanes continue those of its parent.
class TrackSegmentBlueprintConnector {
 public:
  explicit TrackSegmentBlueprintConnector(Vec3 startingPosition) : startingPosition_(startingPosition) {}
  void ConnectNodeToParent(TrackLayoutNode& node) const;  // a node without a parent lies at the starting position

 private:
  static void ConnectToStraightSegment(TrackLayoutNode& node, const TrackLayoutNode& parent);
  // The leftmost, the middle and the rightmost lane lead out of a fork.
  static void ConnectToJunctionSegment(TrackLayoutNode& node, const TrackLayoutNode& parent);

  Vec3 startingPosition_;
};

}  // namespace Ostrel::Nembra::RunnerMode
