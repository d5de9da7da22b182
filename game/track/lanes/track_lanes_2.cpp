/*
 * Builds the lanes of each stretch of road and chains them, so that runners can follow links from
 * one stretch to the next. TrackLanes2Segment turns serialized points and indexes into segments
 * that point at each other; FuseInLaneCopies then links ends that meet those of older stretches
 * and notes the pair in joined_ on both sides. RemoveSegment and the destructor use that list to
 * cut links, so it has to stay symmetrical. The pointers lead into the vectors of a stretch, which
 * must not grow after construction.
 */
#include "game/track/lanes/track_lanes_2.h"

#include <algorithm>
#include <limits>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/lanes/serialized_track_lanes_2.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

constexpr float MaxJoinDistance = 0.1f;  // metres

struct Closest {
  LineSegment2* Segment = nullptr;
  float Percentile = 0;

  // Measures to the straight line between the segment's ends, also for a curve. A projection of
  // 1.3 is clamped to 1, so the end point counts. Repeated calls keep the best find so far, and an
  // equal distance does not replace it.
  void Look(const Lane2& lane, Vec3 position) {
    for (LineSegment2* segment : lane.LineSegments()) {
      float t;
      segment->ProjectPointOntoLineSegment(position, t);
      t = std::clamp(t, 0.0f, 1.0f);  // so that every position has a closest point, at joints, too
      const Vec3 offset = Lerp(segment->StartOfLane(), segment->EndOfLane(), t) - position;
      const float distance = Dot(offset, offset);
      if (distance >= best_) continue;
      best_ = distance;
      Segment = segment;
      Percentile = t;
    }
  }

 private:
  float best_ = std::numeric_limits<float>::infinity();
};

// An offset of 0.06 m on both axes gives 0.0072, below the limit of 0.01, and joins; 0.08 m on
// both gives 0.0128 and does not.
bool Meet(Vec3 a, Vec3 b) {
  const float x = a.x - b.x, z = a.z - b.z;
  return x * x + z * z < MaxJoinDistance * MaxJoinDistance;
}

bool HasDuplicates(std::vector<const LineSegment2*> joined) {
  std::ranges::sort(joined);
  return std::ranges::adjacent_find(joined) != joined.end();
}

}  // namespace

// ---- one stretch ----

TrackLanes2Segment::TrackLanes2Segment(TrackSegment& segment, const SerializedTrackLanes2& source,
                                       const SceneObject& root)
    : AssociatedTrackSegment(&segment), Position(segment.Owner().Position()), Rotation(root.Rotation()) {
  std::vector<SurfaceSplinePoint2> points;
  points.reserve(source.SerializedPoints.size());
  for (const auto& p : source.SerializedPoints) {
    // Handles are offsets from their point, so they are turned but not moved.
    points.push_back({root.WorldPoint(p.LocalSpacePosition), Rotation * p.LocalSpaceOrientation, Rotation * p.HandleIn,
                      Rotation * p.HandleOut});
  }

  LineSegments_.reserve(source.SerializedLineSegments.size());
  for (const auto& s : source.SerializedLineSegments) {
    LineSegments_.emplace_back(s, points[s.StartingPointIdx], points[s.EndingPointIdx]);
  }
  // A negative index means no neighbour. Addresses are taken only when the vector is full, because
  // links may lead to later segments and growth would move them.
  const auto at = [&](int index) { return index >= 0 ? &LineSegments_[index] : nullptr; };
  for (std::size_t i = 0; i < LineSegments_.size(); ++i) {
    const SerializedLineSegment2& links = source.SerializedLineSegments[i];
    LineSegments_[i].LeftLineSegment = at(links.LeftIdx);
    LineSegments_[i].RightLineSegment = at(links.RightIdx);
    LineSegments_[i].UpLineSegment = at(links.UpIdx);
    LineSegments_[i].DownLineSegment = at(links.DownIdx);
    LineSegments_[i].NextLineSegment = at(links.ForwardIdx);
    LineSegments_[i].PreviousLineSegment = at(links.BackIdx);
    for (const LineSegment2* beside : {LineSegments_[i].LeftLineSegment, LineSegments_[i].RightLineSegment}) {
      hasCorner_ = hasCorner_ || (beside && LineSegments_[i].LeadsRoundTheCornerTo(*beside));
    }
  }

  // Segments keep the address of their lane, so the space is reserved first and no lane moves
  // while others are added.
  Lanes_.reserve(source.SerializedLanes.size());
  for (const SerializedLane2& drawn : source.SerializedLanes) {
    // FirstLineSegment and LastLineSegment need at least one entry.
    if (drawn.LineSegmentsIdx.empty()) continue;
    Lane2& lane = Lanes_.emplace_back();
    lane.Interpolation = drawn.Interpolation;
    lane.ContainingTrackSegment = this;
    for (const int index : drawn.LineSegmentsIdx) {
      lane.LineSegments_.push_back(&LineSegments_[index]);
      LineSegments_[index].ContainingLane = &lane;
    }
  }
}

TrackLanes2Segment::~TrackLanes2Segment() {
  CloseWaysIn();
  // The others hold plain pointers to this stretch, which would dangle.
  for (TrackLanes2Segment* other : joined_) std::erase(other->joined_, this);
}

// Clears the links of joined stretches that lead here, but leaves this stretch's own links
// outwards. joined_ stays filled, so that a neighbour destroyed later still finds this stretch and
// clears those links in turn.
void TrackLanes2Segment::CloseWaysIn() {
  const auto close = [this](LineSegment2*& link) {
    if (link && link->ContainingLane->ContainingTrackSegment == this) link = nullptr;
  };
  for (TrackLanes2Segment* other : joined_) {
    for (LineSegment2& segment : other->LineSegments_) {
      close(segment.NextLineSegment);
      close(segment.PreviousLineSegment);
    }
  }
}

LineSegment2* TrackLanes2Segment::FindLaneClosestTo(Vec3 position, float& percentileAlong) const {
  Closest closest;
  for (const Lane2& lane : Lanes_) closest.Look(lane, position);
  percentileAlong = closest.Percentile;
  return closest.Segment;
}

// ---- the road ----

bool TrackLanes2::DoesTheTrackHaveLanes() const {
  return !TrackLane2Segments_.empty() && !TrackLane2Segments_.front()->Lanes().empty();
}

LineSegment2* TrackLanes2::FindLaneClosestTo(Vec3 position, float& percentileAlong, const Lane2* laneToIgnore) const {
  Closest closest;
  for (const auto& stretch : TrackLane2Segments_) {
    for (const Lane2& lane : stretch->Lanes()) {
      if (&lane != laneToIgnore) closest.Look(lane, position);
    }
  }
  percentileAlong = closest.Percentile;
  return closest.Segment;
}

std::vector<SurfaceSplinePoint2> TrackLanes2::FuseInLaneCopies(TrackSegment& segment,
                                                               const SerializedTrackLanes2& lanes,
                                                               const SceneObject& root) {
  auto added = std::make_shared<TrackLanes2Segment>(segment, lanes, root);
  // These hold the ends of existing lanes, one entry per link. An end appears twice when two new
  // lanes meet it; the later link then replaces the earlier one.
  std::vector<const LineSegment2*> endsFused, startsFused;
  std::vector<SurfaceSplinePoint2> fused;

  const auto join = [&](const Lane2& lane, TrackLanes2Segment& existing) {
    LineSegment2 &first = lane.FirstLineSegment(), &last = lane.LastLineSegment();
    bool joined = false;
    for (const Lane2& other : existing.Lanes()) {
      LineSegment2 &otherFirst = other.FirstLineSegment(), &otherLast = other.LastLineSegment();
      if (Meet(first.StartOfLane(), otherLast.EndOfLane())) {
        otherLast.NextLineSegment = &first;
        first.PreviousLineSegment = &otherLast;
        endsFused.push_back(&otherLast);
        fused.push_back(first.EndPoint);
        joined = true;
      }
      if (Meet(last.EndOfLane(), otherFirst.StartOfLane())) {
        otherFirst.PreviousLineSegment = &last;
        last.NextLineSegment = &otherFirst;
        startsFused.push_back(&otherFirst);
        fused.push_back(first.StartPoint);
        joined = true;
      }
    }
    // Several lanes may connect the same two stretches, but the pair is noted once.
    if (joined && std::ranges::find(added->joined_, &existing) == added->joined_.end()) {
      added->joined_.push_back(&existing);
      existing.joined_.push_back(added.get());
    }
    return joined;
  };
  for (const Lane2& lane : added->Lanes()) {
    for (const auto& existing : TrackLane2Segments_) {
      // A new lane joins one stretch at most, the oldest that it meets; within that stretch both
      // of its ends can be linked.
      if (join(lane, *existing)) break;
    }
  }

  if (HasDuplicates(endsFused)) {
    LogError("[TrackLanes2] existingLaneEndsFusedToNewLanesStarts had the same item added more than once");
  }
  if (HasDuplicates(startsFused)) {
    LogError("[TrackLanes2] existingLaneStartsFusedToNewLaneEnds had the same item added more than once");
  }
  // Added after the search, so that the new lanes are not joined to each other. The plain pointers
  // in joined_ stay valid, since the stretch itself does not move.
  TrackLane2Segments_.push_back(std::move(added));
  return fused;
}

void TrackLanes2::LogVerbose([[maybe_unused]] std::string_view message) {
#ifdef LOG_LANE_MATH
  Log(Format("[FindLaneClosestTo] {0}", message));
#endif
}

void TrackLanes2::RemoveSegment(const TrackSegment& segment) {
  const auto found = std::ranges::find_if(TrackLane2Segments_, [&](const auto& stretch) {
    return stretch->AssociatedTrackSegment.EvenDestroyed() == &segment;
  });
  if (found == TrackLane2Segments_.end()) return;
  (*found)->CloseWaysIn();  // the chaser may still run on these lanes and needs the ways out
  // Gives up the road's share only. The destructor runs when the last follower lets go of the
  // stretch.
  TrackLane2Segments_.erase(found);
}

}  // namespace Ostrel::Nembra::RunnerMode
