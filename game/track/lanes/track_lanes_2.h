#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/track/lanes/track_lane.h"
#include "game/track/lanes/track_lane_follower.h"

namespace Ostrel::Nembra::RunnerMode {

class Lane2;
class SerializedTrackLanes2;
class TrackLanes2Segment;
class TrackSegment;
struct SerializedLineSegment2;
struct SerializedSurfaceSplinePoint2;

// World space, in metres; handles are relative to their point.
struct SurfaceSplinePoint2 {
  Vec3 WorldSpacePosition{0};
  Quat WorldSpaceOrientation{1, 0, 0, 0};
  Vec3 HandleIn{0}, HandleOut{0};
};

// A segment of a lane between two points, linked to its neighbours. Places on it, the percentiles, are fractions of its
// length: 0 at its start, 1 at its end.
class LineSegment2 final : public ITrackLane {
 public:
  LineSegment2(const SerializedLineSegment2& source, const SurfaceSplinePoint2& start, const SurfaceSplinePoint2& end);

  float Length() const override { return length_; }
  Vec3 StartOfLane() const override { return StartPoint.WorldSpacePosition; }
  Vec3 EndOfLane() const override { return EndPoint.WorldSpacePosition; }
  PathInterpolation Interpolation() const override { return interpolation_; }
  Vec3 FindPosition(float distanceDownPath) const override { return GetPositionAtDistance(distanceDownPath); }
  Vec3 FindPositionNearest(Vec3 position) const override;
  float FindDistanceNearest(Vec3 position) const override;
  ITrackLane* GetLaneConnectedTo() const override { return NextLineSegment; }
  LineSegment2* GetLineSegmentConnectedTo() const { return NextLineSegment; }

  Vec3 GetPositionAtPercentile(float t) const;
  Vec3 GetPositionAtDistance(float distance) const;
  Vec3 GetTangentAtPercentile(float t) const;
  // On the straight line through both ends, also beyond them, where `percentile` is below 0 or above 1.
  Vec3 ProjectPointOntoLineSegment(Vec3 position, float& percentile) const;
  // The same for any line. Returns the way from segmentStart to the point on it.
  static Vec3 VectorProjectionOntoLineIncludingPercentile(Vec3 segmentStart, Vec3 segmentEnd, float segmentLength,
                                                          Vec3 point, float& percentile);
  // Whether the segment's ends lie in opposite directions, seen from this position.
  bool IsPositionBetween(Vec3 position) const { return Dot(position - StartOfLane(), position - EndOfLane()) < 0; }

  bool HasDistanceRemainingInLane(float start, float metersToTravel) const {
    return length_ * start + metersToTravel < length_;
  }
  // Returns the segment `metersToTravel` ahead. Stops at the end of the road and logs an error.
  LineSegment2* GetAdvancedLineSegmentAhead(float start, float metersToTravel, float& percentileAlong);
  LineSegment2* Neighbor(LaneChangeDirection direction) const;  // null if there is none
  bool LeadsRoundTheCornerTo(const LineSegment2& other) const;  // whether the other lane turns by 90°
  // Returns whether the change is allowed. `newSegment` is the neighbour in any case, this segment if there is no
  // neighbour, and null if a curved neighbour ends too early.
  bool ChangeLanes(LaneChangeDirection direction, float percentile, LineSegment2*& newSegment, float& newPercentile);

  // Curves beside each other differ in length, so a lane change keeps the share of the whole curve. The curve to which
  // a straight segment belongs begins behind that segment.
  LineSegment2* GetBezierStart();
  float GetBezierLength() const;  // metres from this segment to the end of the curve

  // Metres from the beginning of `start`, this segment or one before it, to `percentile` on this one. With `only`,
  // segments of the other kind between them do not count.
  float GetDistanceToThisLineSegment(const LineSegment2& start, float percentile,
                                     PathInterpolation only = PathInterpolation::NotSet) const;
  float GetDistanceDownLane(float percentile, PathInterpolation only = PathInterpolation::NotSet) const;

  void LogLayoutToStringBuilder(std::string& /*text*/) const {}

  const SurfaceSplinePoint2 StartPoint, EndPoint;
  LineSegment2 *LeftLineSegment = nullptr, *RightLineSegment = nullptr;
  LineSegment2 *UpLineSegment = nullptr, *DownLineSegment = nullptr;
  // The connected segments may belong to other stretches.
  LineSegment2 *NextLineSegment = nullptr, *PreviousLineSegment = nullptr;
  Lane2* ContainingLane = nullptr;
  bool Visited = false;  // this and WorkingLaneIndex belong to TrackLaneFollower2::CategorizeNodesByLaneInt
  int WorkingLaneIndex = 0;

  static constexpr float MaxLaneChangeDistance = 4;  // metres

 private:
  Vec3 CurveAt(float parameter) const;
  float EvenParameter(float t) const;

  float length_;
  PathInterpolation interpolation_;
  std::array<float, 17> covered_{};  // share of the length covered at each sixteenth of the Bézier parameter
};

class Lane2 {
 public:
  const std::vector<LineSegment2*>& LineSegments() const { return LineSegments_; }  // in running direction
  LineSegment2& FirstLineSegment() const { return *LineSegments_.front(); }
  LineSegment2& LastLineSegment() const { return *LineSegments_.back(); }

  float GetLength(PathInterpolation only = PathInterpolation::NotSet) const;  // metres; NotSet counts all segments
  // Returns the segment `distance` metres after the beginning of `start`, also on the next stretches. Null if the lane
  // ends before, or with `only`, if it changes its interpolation.
  static LineSegment2* GetNodeAtDistance(LineSegment2& start, float distance, float& percentileAlong,
                                         PathInterpolation only = PathInterpolation::NotSet);
  LineSegment2* GetNodeAtDistance(float distance, float& percentileAlong,
                                  PathInterpolation only = PathInterpolation::NotSet) const {
    return GetNodeAtDistance(FirstLineSegment(), distance, percentileAlong, only);
  }
  // The same for a share of a length, from 0 to 1.
  static LineSegment2* GetNodeAtPercentile(LineSegment2& start, float totalLength, float percentile,
                                           float& percentileAlong, PathInterpolation only = PathInterpolation::NotSet) {
    return GetNodeAtDistance(start, totalLength * percentile, percentileAlong, only);
  }
  // Finds the first place of the lane beside `position`. Returns false if there is none, and gives the closer end.
  bool FindPositionNearest(Vec3 position, LineSegment2*& segment, float& percentile, Vec3& nearestPoint) const;

  PathInterpolation Interpolation = PathInterpolation::Linear;
  TrackLanes2Segment* ContainingTrackSegment = nullptr;

 private:
  friend class TrackLanes2Segment;
  std::vector<LineSegment2*> LineSegments_;
};

// The lanes of one stretch. Followers share ownership, so that they can finish a stretch that was removed.
class TrackLanes2Segment : public std::enable_shared_from_this<TrackLanes2Segment> {
 public:
  TrackLanes2Segment(TrackSegment& segment, const SerializedTrackLanes2& source, const SceneObject& root);
  ~TrackLanes2Segment();
  TrackLanes2Segment(const TrackLanes2Segment&) = delete;
  TrackLanes2Segment& operator=(const TrackLanes2Segment&) = delete;

  const std::vector<Lane2>& Lanes() const { return Lanes_; }
  LineSegment2* FindLaneClosestTo(Vec3 position, float& percentileAlong) const;

  const Ref<TrackSegment> AssociatedTrackSegment;
  const Vec3 Position;  // beginning of the stretch
  const Quat Rotation;
  bool HasCorner() const { return hasCorner_; }  // whether runners turn here with a swipe

 private:
  friend class TrackLanes2;
  void CloseWaysIn();

  std::vector<LineSegment2> LineSegments_;
  std::vector<Lane2> Lanes_;
  bool hasCorner_ = false;
  std::vector<TrackLanes2Segment*> joined_;  // stretches with lanes linked to these
};

// The joined lanes of all built stretches.
class TrackLanes2 {
 public:
  bool DoesTheTrackHaveLanes() const;
  // Returns the first of several equally close ones, or null if there are no lanes.
  LineSegment2* FindLaneClosestTo(Vec3 position, float& percentileAlong, const Lane2* laneToIgnore = nullptr) const;
  const std::vector<std::shared_ptr<TrackLanes2Segment>>& TrackLane2Segments() const { return TrackLane2Segments_; }

  // Adds the lanes at the place of `root` and links their ends to lanes within 0.1 m. Heights don't matter.
  // Returns the far ends of the new lanes' segments that were linked.
  std::vector<SurfaceSplinePoint2> FuseInLaneCopies(TrackSegment& segment, const SerializedTrackLanes2& lanes,
                                                    const SceneObject& root);
  void RemoveSegment(const TrackSegment& segment);
  void LogLayoutToStringBuilder(std::string& /*text*/) const {}
  static void LogVerbose(std::string_view message);  // only in builds that define LOG_LANE_MATH

 private:
  std::vector<std::shared_ptr<TrackLanes2Segment>> TrackLane2Segments_;  // oldest first
};

}  // namespace Ostrel::Nembra::RunnerMode
