#pragma once
#include <functional>

#include "engine/physics/queries.h"
#include "game/track/lanes/track_lane_follower.h"

namespace Ostrel::Nembra::RunnerMode {

// What a state of the runner asks the motor for.
struct LaneChangeRequest {
  LaneChangeDirection DesiredDirection = LaneChangeDirection::Left;
  LayerMask MoveMask = 0;  // what may be in the way
  std::function<bool(const Hit&)> IsValidLaneBlockerFunction;  // whether it really is
};

struct ForwardBlockerInfo {
  bool IsBlockedInFront = false;
  Hit HitInfo;
};

struct LaneBlockerInfo {
  bool IsBlocked = false;
  RunnerMode::LaneChangeDirection LaneChangeDirection = RunnerMode::LaneChangeDirection::Left;
  Hit HitInfo;  // of what blocks it
  RunnerMode::ForwardBlockerInfo ForwardBlockerInfo;
};

// A change on its way: the follower is in the new lane already, the runner still beside it. Most of the way over lies
// in the first half, so that steering feels immediate. On ice the runner slides evenly over several lanes.
struct LaneChange {
  double StartTime = 0;  // seconds of game time
  float LaneChangeTime = 0;  // seconds
  float StartingOffset = 0;  // metres to the right of the new lane
  int LaneCount = 1;

  float LaneChangePercent() const;  // 0 to 1, of its time
  bool IsComplete() const;
  float Offset() const;  // metres to the right of the new lane, now
};

}  // namespace Ostrel::Nembra::RunnerMode
