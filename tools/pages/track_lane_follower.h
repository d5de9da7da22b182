#pragma once
#include "game/track/lanes/track_lane_follower.h"
#include "game/track/lanes/track_lanes.h"

namespace Ostrel::Nembra::RunnerMode {

// Moves along the lanes of one stretch as designed, to show them to developers. Runners use TrackLaneFollower2 on the
// joined lanes of the road. Places are metres, in the stretch.
class TrackLaneFollower final : public ITrackLaneFollower {
 public:
  // Starts on the closest lane; `trackLanes` must outlive it.
  TrackLaneFollower(const TrackLanes& trackLanes, Vec3 initialPosition);

  std::unique_ptr<ITrackLaneFollower> Copy() const override { return std::make_unique<TrackLaneFollower>(*this); }
  Vec3 Position() const override { return lane_->FindPosition(distance_); }
  Vec3 Tangent() const override;
  const SurfaceSpline* Lane() const override { return lane_; }
  // True: on the closest lane; false: on the middle one of all lanes.
  Vec3 GetNearestCenterLaneWorldPosition(bool centerLaneRefersToVisibleTrack) const override;

  bool CanChangeLane(LaneChangeDirection direction, float laneChangeDistance) const override;
  bool CanChangeToExpandingLane(LaneChangeDirection direction, float offset) const override;
  bool CanTurnToLane(LaneChangeDirection) const override { return false; }  // lanes of one stretch have no corners
  Vec3 ChangeLanes(LaneChangeDirection direction) override;  // throws InvalidArgument if there is no lane

  bool HasDistanceRemainingInLane(float distance) const override { return distance_ + distance <= lane_->Length(); }
  bool CanChangeToConnectedLane() const override { return lane_->GetLaneConnectedTo(); }
  Vec3 TravelForward(float distance) override;  // throws InvalidArgument beyond the lane's end
  void MoveToStart() override { distance_ = 0; }
  void MoveToEnd() override { distance_ = lane_->Length(); }
  using ITrackLaneFollower::FollowLane;
  void FollowLane(const SurfaceSpline& lane);

  Vec3 GetPositionOffsetFromCurrentPosition(float offset) const override {
    return lane_->FindPosition(distance_ + offset);
  }
  Vec3 GetPositionInLaneOffsetFromCurrentPosition(LaneChangeDirection direction, float offset) const override;

 private:
  const SurfaceSpline* GetLane(LaneChangeDirection direction) const;  // null if there is no lane on that side
  std::vector<const SurfaceSpline*> GetLanesLeftToRight() const;

  const TrackLanes* lanes_;
  const SurfaceSpline* lane_ = nullptr;
  float distance_ = 0;  // metres from the start of the current lane
};

}  // namespace Ostrel::Nembra::RunnerMode
