#include "game/track/planning/pacer.h"

#include <cmath>

#include "engine/math/vector.h"

namespace Ostrel::Nembra::RunnerMode {

float Pacer::GetTargetStressLevel() const {
  if (useOverrideStressLevel_) return overrideStressLevel_;
  const float seconds = static_cast<float>(runStatsProvider_.TimeSinceStartOfRun().TotalSeconds());
  // Phase of the wave at the start of a run. Pi / 2 counts as cycles here, not as an angle.
  const float cycles = (0.2f * config_.SecondsPerCycle + seconds) / config_.SecondsPerCycle + Pi / 2;
  return (std::cos(2 * Pi * cycles) + 1) * 0.5f;
}

float StressEvaluator::EstimateCurrentStress() const {
  float total = 0;
  for (const auto& source : sources_) total += source->EstimateCurrentStress();
  return total;
}

}  // namespace Ostrel::Nembra::RunnerMode
