#pragma once
#include <array>
#include <map>
#include <set>
#include <vector>

#include "game/track/lanes/track_lane_follower.h"
#include "game/track/spline/track_lanes.h"

namespace Ostrel::Nembra::RunnerMode {

// Moves along lanes that can be edited, to show them to developers. Runners use TrackLaneFollower2 on the joined lanes
// of the road.
class TrackLaneFollower final : public ITrackLaneFollower {
 public:
  // Starts on the closest lane; `trackLanes` must outlive it.
  TrackLaneFollower(Track::Spline::TrackLanes& trackLanes, Vec3 initialPosition);
  TrackLaneFollower(const TrackLaneFollower& other);
  TrackLaneFollower& operator=(const TrackLaneFollower&) = delete;
  ~TrackLaneFollower() override { lanes_.LanesWereShortened.Remove(whenShortened_); }

  std::unique_ptr<ITrackLaneFollower> Copy() const override { return std::make_unique<TrackLaneFollower>(*this); }
  Vec3 Position() const override { return at_.Position; }
  Vec3 Tangent() const override { return at_.Tangent; }
  const ITrackLane* Lane() const override { return at_.Lane; }
  // True: on the closest lane; false: on the middle one of all lanes.
  Vec3 GetNearestCenterLaneWorldPosition(bool centerLaneRefersToVisibleTrack) const override;

  bool CanChangeLane(LaneChangeDirection direction, float laneChangeDistance) const override;
  bool CanChangeToExpandingLane(LaneChangeDirection direction, float offset) const override;
  bool CanTurnToLane(LaneChangeDirection) const override;  // throws NotImplemented
  Vec3 ChangeLanes(LaneChangeDirection direction) override;  // throws InvalidArgument if there is no lane
  bool CanChangeToConnectedLane() const override { return at_.Lane->GetLaneConnectedTo(); }
  Vec3 ChangeToConnectedLane() override;  // throws InvalidOperation if the lane ends
  Vec3 FollowLane(const ITrackLane& laneToFollow) override;

  bool HasDistanceRemainingInLane(float distance) const override;
  Vec3 TravelForward(float distance) override;  // throws InvalidArgument beyond the lane's end
  void MoveToStart() override;
  void MoveToEnd() override;
  void RespondToLanesBeingShortened() override;  // lanes lose metres at their start

  Vec3 GetPositionOffsetFromCurrentPosition(float offset) const override;
  Vec3 GetPositionInLaneOffsetFromCurrentPosition(LaneChangeDirection direction, float offset) const override;
  Vec3 FindPositionFromNextNode(Vec3 worldPosition) const override;

  const ITrackLane* GetLane(LaneChangeDirection direction) const;  // null if there is no lane on that side
  const ITrackLane* GetExpandingLane(LaneChangeDirection direction, float offset) const;
  TrackLaneNode* GetLeftmostNode() const;
  std::vector<const ITrackLane*> GetLanesLeftToRight() const;

  // Sort the nodes that are connected with `workingNode` by their lanes. The first appends them to one list and sets
  // their WorkingLaneIndex; the second gives the leftmost lane first, and at most MAX_LANES.
  static constexpr int MAX_LANES = 9;
  using NodesByLane = std::array<std::vector<TrackLaneNode*>, MAX_LANES>;
  static void CategorizeNodesByLaneInt(TrackLaneNode* workingNode, int laneIndex,
                                       std::vector<TrackLaneNode*>& allTrackLaneNode);
  static void CategorizeNodesByLaneOptimized(TrackLaneNode& workingNode, NodesByLane& allTrackLaneNodesByLane);
  static void CategorizeNodesByLane(TrackLaneNode* workingNode, int laneIndex,
                                    std::map<int, std::set<TrackLaneNode*>>& nodesByLane);

 private:
  struct Place {
    const ITrackLane* Lane = nullptr;
    float DistanceDownLane = 0;  // metres
    TrackLaneNode* Node = nullptr;  // the last one at or before the position
    Vec3 Position{0}, Tangent{0, 0, 1};
    float LastKnownLaneLength = 0;  // metres
  };
  Vec3 Refresh();
  Event<>::Token Listen();

  Track::Spline::TrackLanes& lanes_;
  Event<>::Token whenShortened_;
  Place at_;
};

}  // namespace Ostrel::Nembra::RunnerMode
