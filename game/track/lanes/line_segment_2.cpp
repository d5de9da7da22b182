/*
 * Runs along the segments of lanes: turns a share of a segment or a distance into a position,
 * walks on through NextLineSegment, and finds the spot beside it for a lane change. A share is 0
 * at the start of a segment and 1 at its end. Curves measure themselves in the constructor, so
 * that equal shares cover about equal distances. Lane changes project the position if one of the
 * two segments is straight and otherwise compare shares of whole runs of curves. The links between
 * segments must be set before walking.
 */
#include <algorithm>
#include <cmath>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/track/lanes/cubic_bezier.h"
#include "game/track/lanes/serialized_track_lanes_2.h"
#include "game/track/lanes/track_lanes_2.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

bool IsLinear(const LineSegment2* segment) { return segment && segment->Interpolation() == PathInterpolation::Linear; }

bool Counts(const LineSegment2& segment, PathInterpolation only) {
  return only == PathInterpolation::NotSet || segment.Interpolation() == only;
}

}  // namespace

LineSegment2::LineSegment2(const SerializedLineSegment2& source, const SurfaceSplinePoint2& start,
                           const SurfaceSplinePoint2& end)
    : StartPoint(start), EndPoint(end), length_(source.LineSegmentLength), interpolation_(source.Interpolation) {
  if (interpolation_ == PathInterpolation::Linear) return;
  const float steps = static_cast<float>(covered_.size() - 1);
  for (std::size_t i = 1; i < covered_.size(); ++i) {
    const float parameter = static_cast<float>(i) / steps;
    covered_[i] = covered_[i - 1] + Distance(CurveAt(parameter - 1 / steps), CurveAt(parameter));
  }
  // The divisor is read again for each entry, but the last entry changes last, so all are divided
  // by the full length: 0, 1, 3, 4 becomes 0, 0.25, 0.75, 1. The lower bound avoids a division by
  // zero when the curve has no length.
  for (float& covered : covered_) covered /= std::max(covered_.back(), 1e-5f);
}

Vec3 LineSegment2::CurveAt(float parameter) const {
  const Vec3 start = StartOfLane(), end = EndOfLane();
  return CubicBezier(start, start + StartPoint.HandleOut, end + EndPoint.HandleIn, end, parameter);
}

// Converts a share of the curve's length into the Bézier parameter, because equal steps of the parameter cover unequal
// distances.
float LineSegment2::EvenParameter(float t) const {
  // With covered_ at 0, 0.1, 0.3, 0.6, 1 and t = 0.2, above is 0.3, and t lies halfway from 0.1 to
  // it: (1 + 0.5) / 4 = 0.375. upper_bound finds an entry greater than t, so the divisor is above
  // 0.
  const auto above = std::ranges::upper_bound(covered_, t);
  if (above == covered_.begin() || above == covered_.end()) return t;  // beyond the curve
  const float before = *(above - 1);
  return (static_cast<float>(above - 1 - covered_.begin()) + (t - before) / (*above - before)) /
         static_cast<float>(covered_.size() - 1);
}

Vec3 LineSegment2::GetPositionAtPercentile(float t) const {
  if (IsLinear(this)) return Lerp(StartOfLane(), EndOfLane(), t);
  const bool meetsStraightLane = IsLinear(PreviousLineSegment) || IsLinear(NextLineSegment);
  // Curves that touch a straight lane are run as a straight line.
  if (meetsStraightLane) return StartOfLane() + (EndOfLane() - StartOfLane()) * t;
  return CurveAt(EvenParameter(t));
}

Vec3 LineSegment2::GetPositionAtDistance(float distance) const {
  const float t = length_ > 0 ? distance / length_ : 0;
  // The straight case is written out, so a distance below 0 or beyond length_ gives a point on the
  // extension of the line.
  return IsLinear(this) ? StartOfLane() + (EndOfLane() - StartOfLane()) * t : GetPositionAtPercentile(t);
}

Vec3 LineSegment2::GetTangentAtPercentile(float t) const {
  const TrackLanes2Segment& stretch = *ContainingLane->ContainingTrackSegment;
  if (ContainingLane->Interpolation != PathInterpolation::Linear) {
    return Slerp(StartPoint.WorldSpaceOrientation, EndPoint.WorldSpaceOrientation, t) * Forward;
  }
  // A straight lane that leads to the side does not turn the runner, except where the road itself turns.
  return (stretch.HasCorner() ? StartPoint.WorldSpaceOrientation : stretch.Rotation) * Forward;
}

// percentile is not limited to 0 to 1: values outside tell that the point lies before or beyond
// the line. On a 10 m line, a point 4 m along and 2 m aside gives 40 / 100 = 0.4 and an offset of
// 4 m from the start.
Vec3 LineSegment2::VectorProjectionOntoLineIncludingPercentile(Vec3 segmentStart, Vec3 segmentEnd, float segmentLength,
                                                               Vec3 point, float& percentile) {
  const Vec3 line = segmentEnd - segmentStart;
  percentile = segmentLength > 0 ? Dot(line, point - segmentStart) / (segmentLength * segmentLength) : 0;
  return line * percentile;
}

Vec3 LineSegment2::ProjectPointOntoLineSegment(Vec3 position, float& percentile) const {
  return StartOfLane() +
         VectorProjectionOntoLineIncludingPercentile(StartOfLane(), EndOfLane(), length_, position, percentile);
}

Vec3 LineSegment2::FindPositionNearest(Vec3 position) const {
  float percentile;
  return ProjectPointOntoLineSegment(position, percentile);
}

float LineSegment2::FindDistanceNearest(Vec3 position) const {
  float percentile;
  ProjectPointOntoLineSegment(position, percentile);
  return percentile * length_;
}

LineSegment2* LineSegment2::GetAdvancedLineSegmentAhead(float start, float metersToTravel, float& percentileAlong) {
  float distance = length_ * start + metersToTravel;
  LineSegment2* cursor = this;
  // From 0.5 of a 10 m segment, 8 m more make 13 m, so 3 m remain for the next one. An exact end
  // counts as the start of the next segment. A negative distance does not lead back to the
  // previous one.
  while (distance >= cursor->length_) {
    if (!cursor->NextLineSegment) {
      // At a corner the lanes end at the wall into which a runner who misses the turn runs, so this is no error.
      if (!cursor->ContainingLane->ContainingTrackSegment->HasCorner()) {
        LogError(
            Format("[LineSegment2] GetAdvancedLineSegmentAhead failed to find next line segment {0}, ahead. "
                   "Start-Segment is [start:{1}-end:{2}]. Cursor is [start:{3}-end:{4}] Connected segments ",
                   metersToTravel, StartOfLane(), EndOfLane(), cursor->StartOfLane(), cursor->EndOfLane()));
      }
      percentileAlong = 1;
      return cursor;
    }
    distance -= cursor->length_;
    cursor = cursor->NextLineSegment;
  }
  percentileAlong = distance / cursor->length_;
  return cursor;
}

LineSegment2* LineSegment2::Neighbor(LaneChangeDirection direction) const {
  return IsToTheLeft(direction) ? LeftLineSegment : RightLineSegment;
}

bool LineSegment2::LeadsRoundTheCornerTo(const LineSegment2& other) const {
  if (!IsLinear(&other)) return false;
  const Vec3 a = EndPoint.WorldSpaceOrientation * Forward, b = other.StartPoint.WorldSpaceOrientation * Forward;
  return std::abs(a.x * b.x + a.z * b.z) < 1e-4f;
}

// Use the results only if this returns true: after a refusal newSegment may be the refused
// neighbour or null.
bool LineSegment2::ChangeLanes(LaneChangeDirection direction, float percentile, LineSegment2*& newSegment,
                               float& newPercentile) {
  newSegment = this;
  newPercentile = percentile;
  LineSegment2* const neighbor = Neighbor(direction);
  if (!neighbor) return false;

  newSegment = neighbor;
  if (IsLinear(this) || IsLinear(neighbor)) {
    const Vec3 from = GetPositionAtPercentile(percentile);
    neighbor->ProjectPointOntoLineSegment(from, newPercentile);
    // A rounding error at a joint must not set the runner back.
    if (newPercentile < 0 && newPercentile * neighbor->Length() > -0.01f) newPercentile = 0;
    // The start share is passed by value, so the same variable can take the result. A share of 1.2
    // on a 10 m neighbour leads 2 m into the segment after it.
    if (newPercentile > 1) newSegment = neighbor->GetAdvancedLineSegmentAhead(newPercentile, 0, newPercentile);
  } else {
    // Lanes round a bend differ in length, so the share of the run is kept: 15 m of 20 m become 21
    // m of 28 m.
    LineSegment2 *ownStart = GetBezierStart(), *start = neighbor->GetBezierStart();
    const float covered = GetDistanceToThisLineSegment(*ownStart, percentile);
    const float distance = start->GetBezierLength() * covered / ownStart->GetBezierLength();
    newSegment = Lane2::GetNodeAtDistance(*start, distance, newPercentile);
    if (!newSegment) return false;
  }

  const Vec3 aside = newSegment->GetPositionAtPercentile(newPercentile) - GetPositionAtPercentile(percentile);
  if (Dot(aside, aside) > MaxLaneChangeDistance * MaxLaneChangeDistance) return false;
  // Positive to the right of this segment's start. On a change to the right, a target 2 m to the
  // left gives -2 and is refused.
  const float toTheRight = Dot(aside, StartPoint.WorldSpaceOrientation * Right);
  // Lanes to both sides of a turn may begin at the same point, without any step to the side.
  return (IsToTheLeft(direction) ? -toTheRight : toTheRight) > -0.01f;
}

LineSegment2* LineSegment2::GetBezierStart() {
  if (IsLinear(this)) return NextLineSegment;
  LineSegment2* start = this;
  while (start->PreviousLineSegment && !IsLinear(start->PreviousLineSegment)) start = start->PreviousLineSegment;
  return start;
}

// Counts from this segment to the end of the run of curves, so it has to be called on
// GetBezierStart for the whole run.
float LineSegment2::GetBezierLength() const {
  float length = 0;
  for (const LineSegment2* s = this; s && !IsLinear(s); s = s->NextLineSegment) length += s->length_;
  return length;
}

float LineSegment2::GetDistanceToThisLineSegment(const LineSegment2& start, float percentile,
                                                 PathInterpolation only) const {
  // The part on this segment counts whatever the filter says; the filter applies to the segments
  // before it. If start does not lead here, the sum runs to the end of the chain.
  float distance = length_ * percentile;
  for (const LineSegment2* s = &start; s && s != this; s = s->NextLineSegment) {
    if (Counts(*s, only)) distance += s->length_;
  }
  return distance;
}

float LineSegment2::GetDistanceDownLane(float percentile, PathInterpolation only) const {
  return GetDistanceToThisLineSegment(ContainingLane->FirstLineSegment(), percentile, only);
}

// ---- whole lanes ----

float Lane2::GetLength(PathInterpolation only) const {
  float length = 0;
  // Goes by the lane's own list and not by the links, which may lead on into another lane.
  for (const LineSegment2* segment : LineSegments_) {
    if (Counts(*segment, only)) length += segment->Length();
  }
  return length;
}

LineSegment2* Lane2::GetNodeAtDistance(LineSegment2& start, float distance, float& percentileAlong,
                                       PathInterpolation only) {
  percentileAlong = 0;
  // GetLength skips segments of another kind; this walk ends at the first one and finds nothing
  // beyond it.
  for (LineSegment2* s = &start; s && Counts(*s, only); s = s->NextLineSegment) {
    // An exact end stays on this segment with a share of 1, so the very end of the last segment is
    // still found. GetAdvancedLineSegmentAhead moves on instead.
    if (distance <= s->Length()) {
      percentileAlong = distance / s->Length();
      return s;
    }
    distance -= s->Length();
  }
  return nullptr;
}

bool Lane2::FindPositionNearest(Vec3 position, LineSegment2*& segment, float& percentile, Vec3& nearestPoint) const {
  // Takes the first segment in running order beside which the position lies, without comparing
  // distances.
  for (LineSegment2* candidate : LineSegments_) {
    segment = candidate;
    nearestPoint = candidate->ProjectPointOntoLineSegment(position, percentile);
    if (percentile >= 0 && percentile <= 1) return true;
  }
  const Vec3 start = FirstLineSegment().StartOfLane(), end = LastLineSegment().EndOfLane();
  // Here no segment lies beside the position, so it is moved to one end of the lane: to the last
  // if it is ahead of the lane's start, otherwise to the first.
  const bool isPastEnd = Dot(position - start, end - start) > 0;
  segment = isPastEnd ? &LastLineSegment() : &FirstLineSegment();
  percentile = isPastEnd ? 1 : 0;
  nearestPoint = isPastEnd ? end : start;
  return false;
}

}  // namespace Ostrel::Nembra::RunnerMode
