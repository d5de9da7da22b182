#include "game/track/planning/pacer.h"

#include <cmath>

#include "engine/math/vector.h"

namespace Ostrel::Nembra::RunnerMode {

float Pacer::GetTargetStressLevel() const {
  if (useOverrideStressLevel_) return overrideStressLevel_;
  const float seconds = static_cast<float>(runStatsProvider_.TimeSinceStartOfRun().TotalSeconds());
  // Cycles of the wave that are over. A run begins 0.2 + Pi / 2 cycles after the wave's start; Pi / 2 is a number of
  // cycles here, not an angle.
  const float cycles = (0.2f * config_.SecondsPerCycle + seconds) / config_.SecondsPerCycle + Pi / 2;
  return (std::cos(2 * Pi * cycles) + 1) * 0.5f;
}

float StressEvaluator::EstimateCurrentStress() const {
  float total = 0;
  for (const auto& source : sources_) total += source->EstimateCurrentStress();
  return total;
}

}  // namespace Ostrel::Nembra::RunnerMode
