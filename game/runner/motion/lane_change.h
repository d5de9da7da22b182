#pragma once
#include <functional>

#include "engine/physics/queries.h"
#include "game/track/lanes/track_lane_follower.h"

namespace Ostrel::Nembra::RunnerMode {

// A lane change that a state of the runner requests from the motor.
struct LaneChangeRequest {
  LaneChangeDirection DesiredDirection = LaneChangeDirection::Left;
  LayerMask MoveMask = 0;  // layers that can block it
  // Returns false for hits that do not block the lane change.
  std::function<bool(const Hit&)> IsValidLaneBlockerFunction;
};

struct ForwardBlockerInfo {
  bool IsBlockedInFront = false;
  Hit HitInfo;
};

struct LaneBlockerInfo {
  bool IsBlocked = false;
  RunnerMode::LaneChangeDirection LaneChangeDirection = RunnerMode::LaneChangeDirection::Left;
  Hit HitInfo;  // the hit on the obstacle that blocks
  RunnerMode::ForwardBlockerInfo ForwardBlockerInfo;
};

// A running lane change. The lane follower is in the new lane at once, and the runner moves over to it evenly.
struct LaneChange {
  double StartTime = 0;  // seconds of game time
  float LaneChangeTime = 0;  // seconds
  float StartingOffset = 0;  // metres to the right of the new lane
  int LaneCount = 1;

  float LaneChangePercent() const;  // 0 to 1: share of LaneChangeTime
  bool IsComplete() const;
  float Offset() const;  // current offset in metres to the right of the new lane
};

}  // namespace Ostrel::Nembra::RunnerMode
