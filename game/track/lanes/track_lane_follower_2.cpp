/*
 * Moves a runner along the joined lanes of the built road. A place is a line segment and a
 * percentile along it; running and changing lanes ask that segment for the segment and percentile
 * reached, then pass both to Take. Take also holds on to the stretch that owns the segment, so the
 * pointer stays valid after the road drops the stretch. Corners are kept apart from ordinary lane
 * changes: GetDistanceToTurn finds the crossing, CanTurnToLane allows the turn, and ChangeLanes
 * performs it.
 */
#include "game/track/lanes/track_lane_follower_2.h"

#include <algorithm>
#include <limits>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

constexpr float MaxTurnDistance = 2.7041634f;  // metres to the lane into which the runner turns

Vec3 Way(const LineSegment2& segment) { return segment.EndOfLane() - segment.StartOfLane(); }

// Backwards means more than 90 degrees off `way`; a step of zero length passes. It only logs, so
// the move stands.
void RequireForward(Vec3 step, Vec3 way) {
  if (Dot(step, way) < 0) LogError("[TrackLaneFollower2] should not go backwards!");
}

// The lane on that side, null if a change to it would lead round a corner.
LineSegment2* LaneBeside(const LineSegment2& lane, LaneChangeDirection direction) {
  LineSegment2* const beside = lane.Neighbor(direction);
  return beside && !lane.LeadsRoundTheCornerTo(*beside) ? beside : nullptr;
}

}  // namespace

TrackLaneFollower2::TrackLaneFollower2(const TrackLanes2& trackLanes, Vec3 initialPosition) {
  float percentile;
  LineSegment2* closest = trackLanes.FindLaneClosestTo(initialPosition, percentile);
  if (!closest) throw InvalidOperation("There are no lanes to run on.");
  // Sets the segment and the stretch, both null until now; the other methods use them without a
  // check.
  Take(*closest, percentile);
}

void TrackLaneFollower2::Take(LineSegment2& segment, float percentile) {
  CurrentLineSegment_ = &segment;
  PercentileAlongLineSegment_ = percentile;
  const TrackLanes2Segment* stretch = segment.ContainingLane->ContainingTrackSegment;
  // The shared pointer is renewed only when the runner enters another stretch. The stretch must
  // itself be owned by a shared_ptr, or shared_from_this throws.
  if (stretch_.get() != stretch) stretch_ = stretch->shared_from_this();
}

Vec3 TrackLaneFollower2::Position() const {
  return CurrentLineSegment_->GetPositionAtPercentile(PercentileAlongLineSegment_);
}

Vec3 TrackLaneFollower2::Tangent() const {
  return CurrentLineSegment_->GetTangentAtPercentile(PercentileAlongLineSegment_);
}

Vec3 TrackLaneFollower2::GetTangentAhead(float distance) const {
  // From here on the distance counts from the start of the segment: halfway along 10 metres, 8
  // metres ahead become 13, which is 3 metres into the next segment.
  distance += PercentileAlongLineSegment_ * CurrentLineSegment_->Length();
  const LineSegment2* segment = CurrentLineSegment_;
  for (; distance > segment->Length() && segment->NextLineSegment; segment = segment->NextLineSegment) {
    distance -= segment->Length();
  }
  // Where the lanes end before the distance is used up, the cap at 1 gives the direction at the
  // very end.
  return segment->GetTangentAtPercentile(std::min(distance / segment->Length(), 1.f));
}

// All lanes are equally wide, so counting those on each side gives the middle.
Vec3 TrackLaneFollower2::GetMiddleOfRoad() const {
  const auto lanesBeside = [this](LaneChangeDirection direction) {
    int count = 0;
    const LineSegment2* lane = LaneBeside(*CurrentLineSegment_, direction);
    for (; lane; lane = LaneBeside(*lane, direction)) ++count;
    return count;
  };
  // With two lanes to the right and none to the left this is 2, and the middle lies 2 / 2 = 1 lane
  // width to the right. With one lane on each side it is 0.
  const int moreToTheRight = lanesBeside(LaneChangeDirection::Right) - lanesBeside(LaneChangeDirection::Left);
  // The order of the operands matters: with Up along y and running along z, the product points to
  // +x, which is right.
  const Vec3 right = Cross(Up, Normalized(Tangent()));
  return Position() + right * (static_cast<float>(moreToTheRight) * VoxelMetrics::LaneWidth / 2);
}

LineSegment2* TrackLaneFollower2::GetLeftmostNode() const {
  LineSegment2* leftmost = CurrentLineSegment_;
  while (LineSegment2* const next = LaneBeside(*leftmost, LaneChangeDirection::Left)) leftmost = next;
  return leftmost;
}

std::vector<LineSegment2*> TrackLaneFollower2::GetLanesLeftToRight() const {
  std::vector<LineSegment2*> lanes;
  for (LineSegment2* lane = GetLeftmostNode(); lane; lane = LaneBeside(*lane, LaneChangeDirection::Right)) {
    lanes.push_back(lane);
  }
  return lanes;
}

LineSegment2* TrackLaneFollower2::GetCenterLane() const {
  const std::vector<LineSegment2*> lanes = GetLanesLeftToRight();
  // The list holds at least the leftmost lane, so the index is valid. Three lanes give index 1,
  // four give 2.
  return lanes[lanes.size() / 2];
}

void TrackLaneFollower2::CategorizeNodesByLaneInt(LineSegment2* workingNode, int laneIndex,
                                                  std::vector<LineSegment2*>& allTrackLaneNode) {
  for (LineSegment2* node = workingNode; node; node = node->PreviousLineSegment) {
    // The mark ends the recursion, since neighbours lead back to each other. A curved segment also
    // stops the walk, so what lies behind it is found only if another straight way leads there.
    if (node->Visited || node->Interpolation() != PathInterpolation::Linear) return;
    node->Visited = true;
    node->WorkingLaneIndex = laneIndex;
    allTrackLaneNode.push_back(node);
    CategorizeNodesByLaneInt(node->LeftLineSegment, laneIndex - 1, allTrackLaneNode);
    CategorizeNodesByLaneInt(node->RightLineSegment, laneIndex + 1, allTrackLaneNode);
    // Going back is left to the loop, so each segment passed on the way also has its sides and its
    // other continuations searched.
    CategorizeNodesByLaneInt(node->NextLineSegment, laneIndex, allTrackLaneNode);
  }
}

void TrackLaneFollower2::CategorizeNodesByLaneOptimized(LineSegment2& workingNode,
                                                        NodesByLane& allTrackLaneNodesByLane) {
  for (auto& lane : allTrackLaneNodesByLane) lane.clear();
  std::vector<LineSegment2*> nodes;
  CategorizeNodesByLaneInt(&workingNode, 0, nodes);
  int leftmost = 0;
  // Indices count from `workingNode`, which is 0, and are negative to its left. If they run from
  // -2 to 1, subtracting -2 makes them 0 to 3.
  for (const LineSegment2* const node : nodes) leftmost = std::min(leftmost, node->WorkingLaneIndex);
  for (LineSegment2* const node : nodes) {
    // Must happen before the test for MAX_LANES: a segment left out of the result would otherwise
    // stay marked and stop the next search.
    node->Visited = false;
    const int lane = node->WorkingLaneIndex - leftmost;
    if (lane < MAX_LANES) allTrackLaneNodesByLane[lane].push_back(node);
  }
}

bool TrackLaneFollower2::HasDistanceRemainingInLane(float distance) const {
  return CurrentLineSegment_->HasDistanceRemainingInLane(PercentileAlongLineSegment_, distance);
}

// ---- running ----

Vec3 TrackLaneFollower2::TravelForward(float distance) {
  if (distance < 0) throw InvalidArgument("Distance cannot be negative", "distanceToTravel");
  if (distance == 0) return Position();
  // Taken before the move, because Take replaces the segment against whose direction the step is
  // checked.
  const Vec3 from = Position(), way = Way(*CurrentLineSegment_);
  float percentile;
  LineSegment2* reached =
      CurrentLineSegment_->GetAdvancedLineSegmentAhead(PercentileAlongLineSegment_, distance, percentile);
  Take(*reached, percentile);
  RequireForward(Position() - from, way);
  return Position();
}

void TrackLaneFollower2::ChangeToLaneClosestTo(Vec3 position) {
  float percentile;
  // Without a closest lane the follower stays where it is.
  if (LineSegment2* closest = stretch_->FindLaneClosestTo(position, percentile)) Take(*closest, percentile);
}

LineSegment2& TrackLaneFollower2::GetTrackSegmentFirstLineSegment() const {
  float best = std::numeric_limits<float>::infinity();
  // Stands in if the stretch has no lanes. Among lanes equally close to the stretch's position the
  // first one wins.
  LineSegment2* first = CurrentLineSegment_;
  for (const Lane2& lane : stretch_->Lanes()) {
    const float distance = Distance(lane.FirstLineSegment().StartOfLane(), stretch_->Position);
    if (distance >= best) continue;
    best = distance;
    first = &lane.FirstLineSegment();
  }
  return *first;
}

Vec3 TrackLaneFollower2::GetPositionOffsetFromCurrentPosition(float offset) const {
  float percentile;
  // Looks ahead only: the place reached is not passed to Take, so the follower itself does not
  // move.
  const LineSegment2* reached =
      CurrentLineSegment_->GetAdvancedLineSegmentAhead(PercentileAlongLineSegment_, offset, percentile);
  return reached->GetPositionAtPercentile(percentile);
}

// ---- changing lanes ----

bool TrackLaneFollower2::CanChangeLane(LaneChangeDirection direction, float laneChangeDistance) const {
  LineSegment2* target;
  float percentile;
  const bool isFree = CurrentLineSegment_->ChangeLanes(direction, PercentileAlongLineSegment_, target, percentile);
  // A forced change ignores `isFree` and needs only a target near enough.
  if (IsForced(direction)) {  // must not jump to the other way out of a fork
    return target &&
           Distance(Position(), target->GetPositionAtPercentile(percentile)) <= LineSegment2::MaxLaneChangeDistance;
  }
  if (!isFree) return false;
  if (percentile < 0) return false;  // that lane begins farther ahead
  // The lane must also be open where the runner will be after laneChangeDistance metres, when the
  // change is finished. `percentile` is reused here for that place.
  LineSegment2* reached =
      CurrentLineSegment_->GetAdvancedLineSegmentAhead(PercentileAlongLineSegment_, laneChangeDistance, percentile);
  return reached->ChangeLanes(direction, percentile, target, percentile);
}

LineSegment2* TrackLaneFollower2::GetExpandingLane(LaneChangeDirection direction, float offset) const {
  if (IsForced(direction) || !CurrentLineSegment_->NextLineSegment) return nullptr;
  float percentile;
  const LineSegment2* reached =
      CurrentLineSegment_->GetAdvancedLineSegmentAhead(PercentileAlongLineSegment_, offset, percentile);
  // A lane beside the current segment is already there and not expanding, so only a later segment
  // counts.
  return reached == CurrentLineSegment_ ? nullptr : reached->Neighbor(direction);
}

LineSegment2* TrackLaneFollower2::GetLane(LaneChangeDirection direction) const {
  const LineSegment2* place = CurrentLineSegment_;
  // Goes back to the last segment that had a lane on this side. If none had, the walk ends at the
  // first segment and the result is null.
  if (IsForced(direction)) {
    while (place->PreviousLineSegment && !place->Neighbor(direction)) place = place->PreviousLineSegment;
  }
  return place->Neighbor(direction);
}

Vec3 TrackLaneFollower2::ChangeLanes(LaneChangeDirection direction) {
  const Vec3 from = Position();
  LineSegment2* target;
  float percentile;
  // The result is not needed here: whether a change is allowed is asked beforehand with
  // CanChangeLane or CanTurnToLane, and a target is taken if there is one.
  CurrentLineSegment_->ChangeLanes(direction, PercentileAlongLineSegment_, target, percentile);
  if (!target) return from;
  if (IsForced(direction) && CurrentLineSegment_->LeadsRoundTheCornerTo(*target)) {
    TakeOuterLane(direction, target, percentile);
  }
  Take(*target, percentile);
  // Measured after the change, which stands even if the distance is too great.
  if (Distance(from, Position()) > LineSegment2::MaxLaneChangeDistance) {
    LogError("[TrackLaneFollower2] should not switch multiple lanes!");
  }
  return Position();
}

Vec3 TrackLaneFollower2::GetPositionInLaneOffsetFromCurrentPosition(LaneChangeDirection direction, float offset) const {
  LineSegment2* target;
  float percentile;
  CurrentLineSegment_->ChangeLanes(direction, PercentileAlongLineSegment_, target, percentile);
  // With no lane on that side `offset` is ignored.
  if (!target) return Position();
  target = target->GetAdvancedLineSegmentAhead(percentile, offset, percentile);
  const Vec3 position = target->GetPositionAtPercentile(percentile);
  RequireForward(position - Position(), Way(*CurrentLineSegment_));
  return position;
}

Vec3 TrackLaneFollower2::FindPositionFromNextNode(Vec3 worldPosition) const {
  const LineSegment2* const next = CurrentLineSegment_->NextLineSegment;
  // Replaces the height, so how far above or below the road the given point lies has no effect. On
  // the last segment its own start supplies the height.
  worldPosition.y = (next ? next : CurrentLineSegment_)->StartOfLane().y;
  return CurrentLineSegment_->FindPositionNearest(worldPosition);
}

// ---- corners ----

bool TrackLaneFollower2::CanTurnToLane(LaneChangeDirection direction) const {
  if (!stretch_->HasCorner()) return false;
  // Forced turns are allowed anywhere on a stretch with a corner, without looking for a target;
  // ChangeLanes stays put if it finds none.
  if (IsForced(direction)) return true;
  LineSegment2* target;
  float percentile;
  if (!CurrentLineSegment_->ChangeLanes(direction, PercentileAlongLineSegment_, target, percentile)) return false;
  // A neighbour that does not lead round the corner is an ordinary lane change, not a turn.
  return CurrentLineSegment_->LeadsRoundTheCornerTo(*target) &&
         Distance(Position(), target->GetPositionAtPercentile(percentile)) <= MaxTurnDistance;
}

// A runner who is turned at the wall behind the corner is closer to the outer lanes, and takes one of these instead of
// leaping back.
void TrackLaneFollower2::TakeOuterLane(LaneChangeDirection turn, LineSegment2*& target, float& percentile) const {
  const Vec3 from = Position();
  float best = Distance(from, target->GetPositionAtPercentile(percentile));
  const auto outwards = IsToTheLeft(turn) ? LaneChangeDirection::Right : LaneChangeDirection::Left;
  for (LineSegment2* outer = target->Neighbor(outwards); outer; outer = outer->Neighbor(outwards)) {
    float t;
    const float distance = Distance(from, outer->ProjectPointOntoLineSegment(from, t));
    // Stops at the first lane that is no closer, as those farther out lie beyond it. With
    // distances of 4, 2 and 3 metres the second lane is taken. Target and percentile change
    // together, so they always belong to each other.
    if (distance >= best) return;
    best = distance;
    target = outer;
    percentile = t;
  }
}

std::optional<float> TrackLaneFollower2::GetDistanceToTurn(LaneChangeDirection direction) const {
  if (!stretch_->HasCorner()) return {};
  // Distance from the runner to the start of segment `s`, at first zero or negative while he is on
  // it: a quarter along 8 metres it is -2, so a crossing 6 metres along is 4 metres ahead. Adding
  // each length carries it on to the next segment.
  float toStart = -PercentileAlongLineSegment_ * CurrentLineSegment_->Length();
  for (const LineSegment2* s = CurrentLineSegment_; s && s->ContainingLane->ContainingTrackSegment == stretch_.get();
       s = s->NextLineSegment) {
    const LineSegment2* aside = s->Neighbor(direction);
    if (aside && s->LeadsRoundTheCornerTo(*aside)) {
      const float toCrossing = toStart + s->FindDistanceNearest(aside->StartOfLane());
      // A crossing just passed is still reported, as a negative distance: -2 is returned, while -3
      // is skipped and the search goes on.
      if (toCrossing >= -MaxTurnDistance) return toCrossing;
    }
    toStart += s->Length();
  }
  return {};
}

}  // namespace Ostrel::Nembra::RunnerMode
