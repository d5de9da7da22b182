#include "tools/pages/track_lane_follower.h"

#include <algorithm>
#include <limits>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

namespace {

// The lane closest to a position; null if there are no lanes.
const SurfaceSpline* ClosestLane(const std::vector<SurfaceSpline>& lanes, Vec3 position,
                                 const SurfaceSpline* besides = nullptr) {
  const SurfaceSpline* closest = nullptr;
  float best = std::numeric_limits<float>::infinity();
  for (const SurfaceSpline& lane : lanes) {
    if (lane.IsEmpty() || (besides && (&lane == besides || lane.Interpolation() != besides->Interpolation()))) continue;
    const float distance = Distance(lane.FindPositionNearest(position), position);
    if (distance < best) best = distance, closest = &lane;
  }
  return closest;
}

// Index of the last point at or before `distance`; -1 outside of the lane.
int PointAt(const SurfaceSpline& lane, float distance) {
  if (distance < 0 || distance > lane.Length()) return -1;
  int point = static_cast<int>(lane.SplinePoints().size()) - 2;
  while (point > 0 && lane.GetDistance(static_cast<std::size_t>(point)) > distance) --point;
  return point;
}

// The lane beside a point: the one whose id the point names, else the closest lane on that side.
const SurfaceSpline* LaneBeside(const std::vector<SurfaceSpline>& lanes, const SurfaceSpline& lane, int index,
                                bool toTheLeft) {
  if (index < 0) return nullptr;
  const SurfaceSplinePoint& point = lane.SplinePoints()[static_cast<std::size_t>(index)];
  if (const int id = toTheLeft ? point.LeftId : point.RightId; id > 0) {
    const auto named = std::ranges::find_if(lanes, [id](const SurfaceSpline& other) {
      return std::ranges::find(other.SplinePoints(), id, &SurfaceSplinePoint::Id) != other.SplinePoints().end();
    });
    return named == lanes.end() ? nullptr : &*named;
  }
  if (toTheLeft ? point.LeftNeighborForbidden : point.RightNeighborForbidden) return nullptr;
  constexpr float Nudge = 1.5f, FarthestSquared = 9.95f;  // metres: lanes are 3 apart
  const Vec3 side = point.Rotation * (toTheLeft ? -Right : Right);
  const SurfaceSpline* const other = ClosestLane(lanes, point.Position + side * Nudge, &lane);
  if (!other) return nullptr;
  const Vec3 found = other->FindPositionNearest(point.Position + side * Nudge);
  const Vec3 way{found.x - point.Position.x, 0, found.z - point.Position.z};
  const bool isBeside = Dot(way, way) < FarthestSquared && Dot(side, Normalized(way)) > 0.99f;
  return isBeside && !Approximately(found, other->EndOfLane()) ? other : nullptr;
}

}  // namespace

TrackLaneFollower::TrackLaneFollower(const TrackLanes& trackLanes, Vec3 initialPosition) : lanes_(&trackLanes) {
  const SurfaceSpline* const closest = ClosestLane(trackLanes.SurfaceSplines(), initialPosition);
  if (!closest) throw InvalidArgument("There are no lanes to follow", "trackLanes");
  lane_ = closest;
  distance_ = closest->FindDistanceNearest(initialPosition);
}

Vec3 TrackLaneFollower::Tangent() const {
  constexpr float Near = 0.05f;  // metres
  return Normalized(lane_->FindPosition(std::min(distance_ + Near, lane_->Length())) -
                    lane_->FindPosition(std::max(distance_ - Near, 0.f)));
}

void TrackLaneFollower::FollowLane(const SurfaceSpline& lane) {
  const Vec3 from = Position();
  lane_ = &lane;
  distance_ = lane.FindDistanceNearest(from);
}

// ---- lanes beside ----

// Forced changes also use the last neighbour that the lane had farther back.
const SurfaceSpline* TrackLaneFollower::GetLane(LaneChangeDirection direction) const {
  for (int point = PointAt(*lane_, distance_); point >= 0; --point) {
    const SurfaceSpline* const beside = LaneBeside(lanes_->SurfaceSplines(), *lane_, point, IsToTheLeft(direction));
    if (beside || !IsForced(direction)) return beside;
  }
  return nullptr;
}

bool TrackLaneFollower::CanChangeLane(LaneChangeDirection direction, float laneChangeDistance) const {
  if (IsForced(direction)) return true;
  const int ahead = PointAt(*lane_, distance_ + laneChangeDistance);
  return GetLane(direction) && LaneBeside(lanes_->SurfaceSplines(), *lane_, ahead, IsToTheLeft(direction));
}

bool TrackLaneFollower::CanChangeToExpandingLane(LaneChangeDirection direction, float offset) const {
  const int ahead = PointAt(*lane_, distance_ + offset);
  return !IsForced(direction) && ahead != PointAt(*lane_, distance_) &&
         LaneBeside(lanes_->SurfaceSplines(), *lane_, ahead, IsToTheLeft(direction));
}

Vec3 TrackLaneFollower::ChangeLanes(LaneChangeDirection direction) {
  const SurfaceSpline* const lane = GetLane(direction);
  if (!lane) throw InvalidArgument(Format("No lane in the direction {0}", NameOfEnum(direction)), "direction");
  FollowLane(*lane);
  return Position();
}

Vec3 TrackLaneFollower::GetPositionInLaneOffsetFromCurrentPosition(LaneChangeDirection direction, float offset) const {
  const SurfaceSpline* const lane = GetLane(direction);
  if (!lane) return GetPositionOffsetFromCurrentPosition(offset);
  return lane->FindPosition(lane->FindDistanceNearest(Position()) + offset);
}

std::vector<const SurfaceSpline*> TrackLaneFollower::GetLanesLeftToRight() const {
  TrackLaneFollower at = *this;
  const std::size_t most = lanes_->SurfaceSplines().size();
  for (std::size_t i = 1; i < most && at.GetLane(LaneChangeDirection::Left); ++i) {
    at.ChangeLanes(LaneChangeDirection::Left);
  }
  std::vector<const SurfaceSpline*> lanes{at.lane_};
  while (lanes.size() < most && at.GetLane(LaneChangeDirection::Right)) {
    at.ChangeLanes(LaneChangeDirection::Right);
    lanes.push_back(at.lane_);
  }
  return lanes;
}

Vec3 TrackLaneFollower::GetNearestCenterLaneWorldPosition(bool centerLaneRefersToVisibleTrack) const {
  const std::vector<const SurfaceSpline*> lanes = GetLanesLeftToRight();
  if (!centerLaneRefersToVisibleTrack) return lanes[lanes.size() / 2]->FindPositionNearest(Position());
  return ClosestLane(lanes_->SurfaceSplines(), Position())->FindPositionNearest(Position());
}

// ---- along the lane ----

Vec3 TrackLaneFollower::TravelForward(float distance) {
  if (distance < 0) throw InvalidArgument("Distance cannot be negative", "distanceToTravel");
  if (!HasDistanceRemainingInLane(distance)) {
    throw InvalidArgument(Format("Distance specified would cause lane follower to leave the lane (current distance: "
                                 "{0}, lane length: {1}, travel distance: {2}",
                                 distance_, lane_->Length(), distance),
                          "distanceToTravel");
  }
  distance_ += distance;
  return Position();
}

}  // namespace Ostrel::Nembra::RunnerMode
