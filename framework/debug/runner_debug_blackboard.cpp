/*
 * Collects the runner's notes for a frame as text and hands them out as one report, which also
 * resets the board.
 */
#include "framework/debug/runner_debug_blackboard.h"

#include <utility>

#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

static std::string DeltaText(float component) {
  if (component == 0) return std::string(9, ' ');  // as wide as a number, so that the columns stay in line
  // The plus sign matches the width of a minus: "+0.500000" has 9 characters, like the blank
  // above.
  return Format("{0}{1:0.000000}", component >= -0.0000005f ? "+" : "", component);
}

void RunnerDebugBlackboard::AddPositionDelta(Vec3 newValue, std::string_view stepText) {
  // Keeps the new total and subtracts the old one: totals of 1 and then 1.5 are written as +1 and
  // +0.5.
  const Vec3 delta = newValue - std::exchange(previousDelta_, newValue);
  positions_ +=
      Format("({0},{1},{2}) because {3}\n", DeltaText(delta.x), DeltaText(delta.y), DeltaText(delta.z), stepText);
}

std::string RunnerDebugBlackboard::FlushLogs() {
  // The next frame's total starts from zero again.
  previousDelta_ = Vec3(0);
  return "RESULTS: \n" + std::exchange(results_, {}) + "\n" + std::exchange(positions_, {}) + std::exchange(misc_, {});
}

}  // namespace Ostrel::Nembra::RunnerMode
