/*
 * Derives the progress of a lane change from game time at each call, so nothing has to be updated
 * between frames.
 */
#include "game/runner/motion/lane_change.h"

#include <algorithm>

#include "engine/loop/time.h"

namespace Ostrel::Nembra::RunnerMode {

float LaneChange::LaneChangePercent() const {
  // Avoids a division by zero; an instant change is complete at once.
  if (LaneChangeTime <= 0) return 1;
  return std::clamp(static_cast<float>((Time::Now() - StartTime) / LaneChangeTime), 0.f, 1.f);
}

bool LaneChange::IsComplete() const { return Time::Now() >= StartTime + LaneChangeTime; }

// From 2 metres, a quarter of the time leaves 1.5.
float LaneChange::Offset() const { return StartingOffset * (1 - LaneChangePercent()); }

}  // namespace Ostrel::Nembra::RunnerMode
