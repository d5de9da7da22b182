#pragma once
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

// Gives a planned stretch its place in the world: behind its parent, so that the lanes go on.
class TrackSegmentBlueprintConnector {
 public:
  explicit TrackSegmentBlueprintConnector(Vec3 startingPosition) : startingPosition_(startingPosition) {}
  void ConnectNodeToParent(TrackLayoutNode& node) const;  // the first one stands at the start

 private:
  static void ConnectToStraightSegment(TrackLayoutNode& node, const TrackLayoutNode& parent);
  // The ways out of a fork are its leftmost, its middle and its rightmost lane.
  static void ConnectToJunctionSegment(TrackLayoutNode& node, const TrackLayoutNode& parent);

  Vec3 startingPosition_;
};

}  // namespace Ostrel::Nembra::RunnerMode
