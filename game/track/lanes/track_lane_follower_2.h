#pragma once
#include "game/track/lanes/track_lanes_2.h"

namespace Ostrel::Nembra::RunnerMode {

// A follower on the joined lanes of the built road.
class TrackLaneFollower2 final : public ITrackLaneFollower {
 public:
  // Puts the follower on the closest lane. Throws InvalidOperation if there is none.
  TrackLaneFollower2(const TrackLanes2& trackLanes, Vec3 initialPosition);

  std::unique_ptr<ITrackLaneFollower> Copy() const override { return std::make_unique<TrackLaneFollower2>(*this); }
  Vec3 Position() const override;
  Vec3 Tangent() const override;
  LineSegment2* Lane() const override { return CurrentLineSegment_; }
  Vec3 GetTangentAhead(float distance) const override;
  Vec3 GetNearestCenterLaneWorldPosition(bool) const override { return Position(); }
  Vec3 GetMiddleOfRoad() const override;

  bool CanChangeLane(LaneChangeDirection direction, float laneChangeDistance) const override;
  bool CanChangeToExpandingLane(LaneChangeDirection direction, float offset) const override {
    return GetExpandingLane(direction, offset);
  }
  // The lane that begins on that side within `offset` metres, or null.
  LineSegment2* GetExpandingLane(LaneChangeDirection direction, float offset) const;
  bool CanTurnToLane(LaneChangeDirection direction) const override;
  std::optional<float> GetDistanceToTurn(LaneChangeDirection direction) const override;
  Vec3 ChangeLanes(LaneChangeDirection direction) override;
  // The lane on that side, or null. Forced directions also find one that has ended behind this place.
  LineSegment2* GetLane(LaneChangeDirection direction) const;

  bool HasDistanceRemainingInLane(float distance) const override;
  bool CanChangeToConnectedLane() const override { return CurrentLineSegment_->NextLineSegment; }
  Vec3 TravelForward(float distance) override;
  void MoveToStart() override { PercentileAlongLineSegment_ = 0; }
  void MoveToEnd() override { PercentileAlongLineSegment_ = 1; }
  void ChangeToLaneClosestTo(Vec3 position);  // searches only among the lanes of the current stretch
  void MoveToStartOfTrackSegment() { Take(GetTrackSegmentFirstLineSegment(), 0); }
  // The beginning of the lane that begins closest to the middle of the road.
  LineSegment2& GetTrackSegmentFirstLineSegment() const;

  Vec3 GetPositionOffsetFromCurrentPosition(float offset) const override;
  Vec3 GetPositionInLaneOffsetFromCurrentPosition(LaneChangeDirection direction, float offset) const override;
  Vec3 FindPositionFromNextNode(Vec3 worldPosition) const override;

  // The lanes of this place that lead the same way, including those that begin a little farther ahead.
  LineSegment2* GetLeftmostNode() const;
  std::vector<LineSegment2*> GetLanesLeftToRight() const;
  LineSegment2* GetCenterLane() const;  // of two in the middle the right one

  // Sorts all straight segments that are connected with `workingNode`, on all stretches, by their lanes: the leftmost
  // lane first. Further lanes than MAX_LANES are left out.
  static constexpr int MAX_LANES = 9;
  using NodesByLane = std::array<std::vector<LineSegment2*>, MAX_LANES>;
  static void CategorizeNodesByLaneOptimized(LineSegment2& workingNode, NodesByLane& allTrackLaneNodesByLane);
  // Appends them unsorted, sets their WorkingLaneIndex, and marks them as visited. `workingNode` is in lane laneIndex.
  static void CategorizeNodesByLaneInt(LineSegment2* workingNode, int laneIndex,
                                       std::vector<LineSegment2*>& allTrackLaneNode);

  const Ref<TrackSegment>& CurrentTrackSegment() const { return stretch_->AssociatedTrackSegment; }
  float PercentileAlongLineSegment() const { return PercentileAlongLineSegment_; }
  void SetPercentileAlongLineSegment(float percentile) { PercentileAlongLineSegment_ = percentile; }

 private:
  void Take(LineSegment2& segment, float percentile);
  void TakeOuterLane(LaneChangeDirection turn, LineSegment2*& target, float& percentile) const;

  LineSegment2* CurrentLineSegment_ = nullptr;
  float PercentileAlongLineSegment_ = 0;  // may be negative after a lane change
  // Keeps the lanes alive after the stretch was removed from the road.
  std::shared_ptr<const TrackLanes2Segment> stretch_;
};

}  // namespace Ostrel::Nembra::RunnerMode
