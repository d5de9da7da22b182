/*
 * Places a planned stretch at the exit of its parent, turned into the direction of that exit and
 * shifted sideways by whole lanes. Position and rotation build on those of the parent, so parents
 * have to be placed before their children.
 */
#include "game/track/planning/layout/track_segment_blueprint_connector.h"

#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/lanes/drawn_lane.h"

namespace Ostrel::Nembra::RunnerMode {

void TrackSegmentBlueprintConnector::ConnectNodeToParent(TrackLayoutNode& node) const {
  // These values stay for a node without a parent, and also if a fork has no lane for the node's
  // way.
  node.Position = startingPosition_;
  node.Rotation = NoRotation;
  const auto parent = node.Parent();
  if (!parent) return;
  parent->IsATrackBranch() ? ConnectToJunctionSegment(node, *parent) : ConnectToStraightSegment(node, *parent);
}

static const TrackLanes& LanesOf(const TrackLayoutNode& node) { return node.SegmentBlueprint->Template->TrackLanes(); }

// The number of lanes that start at the beginning of the stretch, left (-1) or right (1) of its middle.
static int LanesBeside(const TrackLayoutNode& node, int side) {
  // A lane that starts at x = 0 counts for neither side: with lanes at -2, 0 and 2 there is one on
  // each side. Lanes that begin further along the stretch are left out.
  return static_cast<int>(std::ranges::count_if(LanesOf(node).SurfaceSplines(), [=](const DrawnLane& lane) {
    return !lane.IsEmpty() && lane.StartOfLane().z == 0 && lane.StartOfLane().x * static_cast<float>(side) > 0;
  }));
}

void TrackSegmentBlueprintConnector::ConnectToStraightSegment(TrackLayoutNode& node, const TrackLayoutNode& parent) {
  const Vec3 end = parent.EndingNodePosition;
  const Quat heading = LookRotation(parent.EndingNodeForward);  // relative to the parent
  node.Position = parent.Position + parent.Rotation * end;
  node.Rotation = parent.Rotation * heading;
  if (node.SegmentBlueprint->Template->StartingLaneCount() < 2) return;

  int leftOfEnd = 0;  // lanes at the parent's exit to the left of its end point
  for (const DrawnLane& lane : LanesOf(parent).SurfaceSplines()) {
    if (lane.IsEmpty()) continue;
    const Vec3 fromEnd = inverse(heading) * (lane.EndOfLane() - end);
    // Seen from the exit, z near 0 means that the lane ends there and a negative x that it lies to
    // the left. The tolerance absorbs rounding from the rotation and leaves out a lane through the
    // end point itself.
    if (std::abs(fromEnd.z) < 1e-3f && fromEnd.x < -1e-3f) ++leftOfEnd;
  }
  // Lines up the leftmost lanes. With 2 lanes left of the parent's end and 1 left of the node's
  // middle, the node moves left by one lane; with 0 and 1 it moves right by one.
  const float lanes = static_cast<float>(leftOfEnd - LanesBeside(node, -1));
  node.Position -= node.Rotation * Right * (lanes * VoxelMetrics::LaneWidth);
}

void TrackSegmentBlueprintConnector::ConnectToJunctionSegment(TrackLayoutNode& node, const TrackLayoutNode& parent) {
  using enum TrackLanes::ConnectToLaneRule;
  const TrackLanes& lanes = LanesOf(parent);
  int way = parent.GetNextNodeIndex(node);
  for (const auto rule : {LeftMostLane, MiddleLane, RightMostLane, AnyLane}) {
    const int index = lanes.GetLaneIndexForConnectToLaneRule(rule);
    // Rules without a lane do not use up a way. In a fork with just a left and a right exit, child
    // 1 passes the left one, which lowers `way` to 0, skips the middle and takes the right one.
    if (index < 0 || way-- > 0) continue;
    const DrawnLanePoint& exit = lanes.SurfaceSplines().at(index).SplinePoints().back();
    node.Position =
        parent.Position + parent.Rotation * exit.Position + Up * lanes.GetLaneHeightForConnectToLaneRule(rule);
    node.Rotation = parent.Rotation * LookRotation(exit.Forward());
    // With several lanes, the outermost one continues from the exit.
    float side = 0;
    if (node.SegmentBlueprint->Template->StartingLaneCount() > 1) {
      // A node at the left exit with one lane left of its middle moves right by one lane, so that
      // this lane meets the exit. The right exit mirrors this; the others need no shift.
      if (rule == LeftMostLane) side = static_cast<float>(LanesBeside(node, -1));
      if (rule == RightMostLane) side = static_cast<float>(-LanesBeside(node, 1));
    }
    node.Position += node.Rotation * Right * (side * VoxelMetrics::LaneWidth);
    return;
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
