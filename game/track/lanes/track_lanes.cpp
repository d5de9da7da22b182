/*
 * Holds the drawn lanes of a stretch with the rules for connecting to them, mirrors both, and
 * works out where the stretch ends. The rules are searched in either direction, from lane index to
 * rule or from rule to index and height. For the end, the points of the lanes are pooled into one
 * list, from which a start and an end point are picked by position; the difference between them is
 * the way through the stretch. In these coordinates x runs to the right and z forward.
 */
#include "game/track/lanes/track_lanes.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "game/track/themes/mirrored.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<TrackLanes::ConnectToLaneRule> NamesOf(TrackLanes::ConnectToLaneRule) {
  using enum TrackLanes::ConnectToLaneRule;
  static constexpr std::pair<std::string_view, TrackLanes::ConnectToLaneRule> names[] = {
      {"NotFound", NotFound},
      {"LeftMostLane", LeftMostLane},
      {"MiddleLane", MiddleLane},
      {"RightMostLane", RightMostLane},
      {"AnyLane", AnyLane}};
  return names;
}

void TrackLanes::LaneIndexToConnectToLaneRule::Describe(TypeBuilder<LaneIndexToConnectToLaneRule>& type) {
  type.Field("Index", &LaneIndexToConnectToLaneRule::Index)
      .Field("ConnectRule", &LaneIndexToConnectToLaneRule::ConnectRule)
      .Field("LaneHeight", &LaneIndexToConnectToLaneRule::LaneHeight);
}

void TrackLanes::Describe(TypeBuilder<TrackLanes>& type) {
  type.Field("LaneSplines", &TrackLanes::LaneSplines_)
      .Field("ConnectRules", &TrackLanes::ConnectRules_)
      .Field("EndingNodePosition", &TrackLanes::EndingNodePosition)
      .Field("EndingNodeForward", &TrackLanes::EndingNodeForward);
}

TrackLanes TrackLanes::Mirrored() const {
  TrackLanes mirrored;
  for (const DrawnLane& lane : LaneSplines_) {
    std::vector<DrawnLanePoint> points = lane.SplinePoints();
    for (DrawnLanePoint& point : points) {
      point.Position = RunnerMode::Mirrored(point.Position);
      point.Rotation = RunnerMode::Mirrored(point.Rotation);
      // What was left is now right. The ids of the points themselves stay the same, so the swapped
      // links still find them.
      std::swap(point.LeftId, point.RightId);
      std::swap(point.LeftNeighborForbidden, point.RightNeighborForbidden);
    }
    // Lanes keep their order in the list, though their sides change, so the indices in the connect
    // rules remain valid.
    mirrored.LaneSplines_.emplace_back(lane.Interpolation(), std::move(points));
  }
  for (LaneIndexToConnectToLaneRule rule : ConnectRules_) {
    using enum ConnectToLaneRule;
    // Only the outer two depend on the side; the other rules are copied unchanged.
    if (rule.ConnectRule == LeftMostLane || rule.ConnectRule == RightMostLane) {
      rule.ConnectRule = rule.ConnectRule == LeftMostLane ? RightMostLane : LeftMostLane;
    }
    mirrored.ConnectRules_.push_back(rule);
  }
  mirrored.EndingNodePosition = RunnerMode::Mirrored(EndingNodePosition);
  mirrored.EndingNodeForward = RunnerMode::Mirrored(EndingNodeForward);
  return mirrored;
}

bool TrackLanes::IsLaneStraight(int laneIndex) const {
  // An index of -1, as the search for a rule returns when it finds nothing, gives false here.
  return laneIndex >= 0 && laneIndex < std::ssize(LaneSplines_) &&
         LaneSplines_[laneIndex].Interpolation() == PathInterpolation::Linear;
}

TrackLanes::ConnectToLaneRule TrackLanes::GetConnectToLaneRuleForIndex(int index) const {
  const auto found = std::ranges::find(ConnectRules_, index, &LaneIndexToConnectToLaneRule::Index);
  return found == ConnectRules_.end() ? ConnectToLaneRule::NotFound : found->ConnectRule;
}

TrackLanes::LaneIndexToConnectToLaneRule TrackLanes::WayOut(ConnectToLaneRule rule) const {
  const auto found = std::ranges::find(ConnectRules_, rule, &LaneIndexToConnectToLaneRule::ConnectRule);
  // The first matching rule wins. Without one, the index is -1 and the height keeps its default.
  return found == ConnectRules_.end() ? LaneIndexToConnectToLaneRule{.Index = -1} : *found;
}

int TrackLanes::GetLaneIndexForConnectToLaneRule(ConnectToLaneRule rule) const { return WayOut(rule).Index; }

float TrackLanes::GetLaneHeightForConnectToLaneRule(ConnectToLaneRule rule) const { return WayOut(rule).LaneHeight; }

// ---- the end of a stretch ----

void TrackLanes::CalculateEndingNodePositionAndForward(Vec3& position, Vec3& forward) const {
  std::vector<IPathControlPoint> points;
  for (const DrawnLane& lane : LaneSplines_) {
    for (const DrawnLanePoint& point : lane.SplinePoints()) points.push_back({point.Position, point.Forward()});
  }
  // The result for a stretch without points. The calculation below must not run then, since it
  // takes the minimum of the list, which is undefined for an empty one.
  position = Zero;
  forward = Forward;
  if (!points.empty()) CalculateEndingNodePositionAndForward(points, position, forward);
}

// The vector from the start of the middle lane to its end.
void TrackLanes::CalculateEndingNodePositionAndForward(Points points, Vec3& position, Vec3& forward,
                                                       const IPathControlPoint* overridePoint) {
  // With an override point `start` stays at the origin, so the override's position is returned as
  // it is.
  IPathControlPoint start, end;
  if (overridePoint) {
    end = *overridePoint;
  } else {
    GetCentermostStartingAndEndingNodes(points, start, end);
  }
  position = end.Position - start.Position;
  forward = end.Forward;
}

void TrackLanes::CalculateTurningEndingNodePositionAndForward(Points points, Vec3& position, Vec3& forward) {
  // In a turn the end is the point farthest to the side, not one in the middle: from a start at x
  // 0, z 0 to an end at x 12, z 20 the way is 12 to the side and 20 forward.
  const IPathControlPoint end = GetMostEccentricAndForwardNode(points);
  position = end.Position - GetCenterMostHighestStartingNode(points).Position;
  forward = end.Forward;
}

// Among points at the same place the highest counts.
void TrackLanes::GetCentermostStartingAndEndingNodes(Points points, IPathControlPoint& startingNode,
                                                     IPathControlPoint& endingNode) {
  const auto aside = [](const IPathControlPoint& point) { return std::abs(point.Position.x); };
  const float closest = aside(std::ranges::min(points, {}, aside));
  std::vector<IPathControlPoint> middle;
  // Keeps the points within a millimetre of the smallest distance from the centre line: of lanes
  // at x -3, 0 and 3, only the one at 0.
  std::ranges::copy_if(points, std::back_inserter(middle), [&](const auto& p) { return aside(p) < closest + 0.001f; });
  // The order of the list decides the start: the first point is replaced only by a higher one at
  // the same place, never by one with a smaller z.
  startingNode = middle.front();
  endingNode = middle.back();
  for (const IPathControlPoint& point : middle) {
    const Vec3 p = point.Position, s = startingNode.Position, e = endingNode.Position;
    if (Approximately(p.x, s.x) && Approximately(p.z, s.z) && p.y > s.y) startingNode = point;
    // The end, by contrast, moves to any point farther forward at the same x. At z 40 with heights
    // 0 and 3, the point at height 3 is taken.
    if (Approximately(p.x, e.x) && (Approximately(p.z, e.z) ? p.y > e.y : p.z > e.z)) endingNode = point;
  }
}

IPathControlPoint TrackLanes::GetCenterMostHighestStartingNode(Points points) {
  IPathControlPoint start, end;
  GetCentermostStartingAndEndingNodes(points, start, end);
  return start;
}

IPathControlPoint TrackLanes::GetMostEccentricAndForwardNode(Points points) {
  // Begins as a point at the origin that faces forward, which is also the result for an empty
  // list.
  IPathControlPoint best;
  for (const IPathControlPoint& point : points) {
    const float aside = std::abs(point.Position.x), farthest = std::abs(best.Position.x);
    // Sideways distance comes first, whichever side it is on; z decides only between points about
    // equally far out.
    if (Approximately(aside, farthest) ? point.Position.z > best.Position.z : aside > farthest) best = point;
  }
  return best;
}

Vec3 TrackLanes::GetMostEccentricAndHighestNodePosition(Points points, bool left) {
  Vec3 best{0};
  for (const IPathControlPoint& point : points) {
    // The sign makes the wanted side positive: for the left, x -3 counts as 3 and x 3 as -3.
    // Points on the other side therefore never beat the starting value of 0.
    const float aside = left ? -point.Position.x : point.Position.x, farthest = left ? -best.x : best.x;
    if (Approximately(aside, farthest) ? point.Position.y > best.y : aside > farthest) best = point.Position;
  }
  return best;
}

}  // namespace Ostrel::Nembra::RunnerMode
