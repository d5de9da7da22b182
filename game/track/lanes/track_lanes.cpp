#include "game/track/lanes/track_lanes.h"

#include <algorithm>
#include <cmath>
#include <limits>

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
  for (const SurfaceSpline& lane : LaneSplines_) {
    std::vector<SurfaceSplinePoint> points = lane.SplinePoints();
    for (SurfaceSplinePoint& point : points) {
      point.Position = RunnerMode::Mirrored(point.Position);
      point.Rotation = RunnerMode::Mirrored(point.Rotation);
      std::swap(point.LeftId, point.RightId);
      std::swap(point.LeftNeighborForbidden, point.RightNeighborForbidden);
    }
    mirrored.LaneSplines_.emplace_back(lane.Interpolation(), std::move(points));
  }
  for (LaneIndexToConnectToLaneRule rule : ConnectRules_) {
    using enum ConnectToLaneRule;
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
  return laneIndex >= 0 && laneIndex < std::ssize(LaneSplines_) &&
         LaneSplines_[laneIndex].Interpolation() == PathInterpolation::Linear;
}

TrackLanes::ConnectToLaneRule TrackLanes::GetConnectToLaneRuleForIndex(int index) const {
  const auto found = std::ranges::find(ConnectRules_, index, &LaneIndexToConnectToLaneRule::Index);
  return found == ConnectRules_.end() ? ConnectToLaneRule::NotFound : found->ConnectRule;
}

int TrackLanes::GetLaneIndexForConnectToLaneRule(ConnectToLaneRule rule) const {
  for (const auto& r : ConnectRules_) {
    if (r.ConnectRule == rule) return r.Index;
  }
  return -1;
}

float TrackLanes::GetLaneHeightForConnectToLaneRule(ConnectToLaneRule rule) const {
  for (const auto& r : ConnectRules_) {
    if (r.ConnectRule == rule) return r.LaneHeight;
  }
  return 0;
}

// The vector from the start of the middle lane to its end. Among points at the same place the highest counts.
void TrackLanes::CalculateEndingNodePositionAndForward(Vec3& position, Vec3& forward) const {
  std::vector<const SurfaceSplinePoint*> middle;
  float closest = std::numeric_limits<float>::infinity();
  for (const SurfaceSpline& lane : LaneSplines_) {
    for (const SurfaceSplinePoint& point : lane.SplinePoints()) {
      closest = std::min(closest, std::abs(point.Position.x));
      middle.push_back(&point);
    }
  }
  std::erase_if(middle, [&](const auto* point) { return std::abs(point->Position.x) > closest + 0.001f; });
  position = Zero;
  forward = Forward;
  if (middle.empty()) return;
  const SurfaceSplinePoint *start = middle.front(), *end = middle.front();
  for (const SurfaceSplinePoint* point : middle) {
    const Vec3 p = point->Position, s = start->Position, e = end->Position;
    if (Approximately(p.x, s.x) && Approximately(p.z, s.z) && p.y > s.y) start = point;
    if (Approximately(p.z, e.z) ? p.y > e.y : p.z > e.z) end = point;
  }
  position = end->Position - start->Position;
  forward = end->Forward();
}

}  // namespace Ostrel::Nembra::RunnerMode
