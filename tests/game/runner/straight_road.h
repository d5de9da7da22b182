/*
 * Answers a runner's questions about the road by arithmetic: a lane index, a distance along and a
 * heading give each place through At. TravelForward and MoveToStart change the distance, and
 * ChangeLanes changes the index or, close to TurnAt, begins a new stretch from the corner. A test
 * sets the public fields to make the road end, slope, bend or turn.
 */
#pragma once
#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <utility>

#include "game/track/building/voxel_metrics.h"
#include "game/track/lanes/track_lane_follower.h"

namespace Ostrel::Nembra::RunnerMode {

// Three straight lanes from the origin, for tests that need no other road. They may end, or bend to the right once for
// a runner who swipes.
struct StraightRoad final : ITrackLaneFollower {
  static constexpr float Never = std::numeric_limits<float>::infinity();
  int LaneIndex = 0;  // -1, 0, 1
  float Along = 0;  // metres
  float End = Never, TurnAt = Never;
  // Between these places the lane's direction turns right, while its positions stay straight.
  float BendFrom = Never, BendTo = Never;
  float Fall = 0;  // metres down for each metre along
  Vec3 Start{0}, Heading = Forward;

  explicit StraightRoad(float along = 0, Vec3 heading = Forward) : Along(along), Heading(heading) {}
  // Slope and lane are measured from the start of the present stretch: with Fall 0.5, a place 10
  // metres along lies 5 metres lower, and lane -1 lies one lane width against Cross(Up, Heading).
  Vec3 At(int lane, float along) const {
    return Start + Heading * along - Up * (Fall * along) +
           Cross(Up, Heading) * (static_cast<float>(lane) * VoxelMetrics::LaneWidth);
  }
  int Beside(LaneChangeDirection direction) const {
    const bool left = direction == LaneChangeDirection::Left || direction == LaneChangeDirection::ForceLeft;
    // The clamp keeps the outer lanes: right from lane 1 gives 1 again, by which CanChangeLane
    // knows that there is no way.
    return std::clamp(LaneIndex + (left ? -1 : 1), -1, 1);
  }

  std::unique_ptr<ITrackLaneFollower> Copy() const override { return std::make_unique<StraightRoad>(*this); }
  Vec3 Position() const override { return At(LaneIndex, Along); }
  Vec3 Tangent() const override {
    return Along > BendFrom && Along < BendTo ? AngleAxis(4 * (Along - BendFrom), Up) * Heading : Heading;
  }
  ITrackLane* Lane() const override { return nullptr; }
  Vec3 GetNearestCenterLaneWorldPosition(bool) const override { return Position(); }
  Vec3 GetMiddleOfRoad() const override { return At(0, Along); }
  bool CanChangeLane(LaneChangeDirection direction, float) const override { return Beside(direction) != LaneIndex; }
  bool CanChangeToExpandingLane(LaneChangeDirection, float) const override { return false; }
  std::optional<float> GetDistanceToTurn(LaneChangeDirection direction) const override {
    if (direction != LaneChangeDirection::Right || TurnAt == Never) return {};
    return TurnAt - Along;
  }
  bool CanTurnToLane(LaneChangeDirection direction) const override {
    // Counts on both sides of the corner: with TurnAt at 50 it holds at 48 and at 52, but not at
    // 47.
    return std::abs(GetDistanceToTurn(direction).value_or(Never)) < 2.7f;
  }
  Vec3 ChangeLanes(LaneChangeDirection direction) override {
    if (!CanTurnToLane(direction)) return LaneIndex = Beside(direction), Position();
    // The corner must be computed while Heading is still the old one. Taking TurnAt away leaves no
    // second turn, and LaneIndex stays, so a runner on lane 1 comes out on lane 1 of the new
    // stretch.
    Start = At(0, std::exchange(TurnAt, Never));
    Heading = Cross(Up, Heading);
    Along = 0;
    return Position();
  }
  bool HasDistanceRemainingInLane(float distance) const override { return Along + distance < End; }
  bool CanChangeToConnectedLane() const override { return false; }
  Vec3 TravelForward(float distance) override { return Along = std::min(Along + distance, End), Position(); }
  void MoveToStart() override { Along = 0; }
  Vec3 GetPositionOffsetFromCurrentPosition(float offset) const override { return At(LaneIndex, Along + offset); }
  Vec3 GetPositionInLaneOffsetFromCurrentPosition(LaneChangeDirection direction, float offset) const override {
    return At(Beside(direction), Along + offset);
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
