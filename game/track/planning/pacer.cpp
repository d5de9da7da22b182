#include "game/track/planning/pacer.h"

#include <cmath>

#include "engine/math/vector.h"

namespace Ostrel::Nembra::RunnerMode {

float Pacer::GetTargetStressLevel() const {
  if (useOverrideStressLevel_) return overrideStressLevel_;
  const float seconds = static_cast<float>(runStatsProvider_.TimeSinceStartOfRun().TotalSeconds());
  // The wave starts at this point: 0.2 and a quarter turn, both counted as whole cycles.
  const float cycles = (0.2f * config_.SecondsPerCycle + seconds) / config_.SecondsPerCycle + Pi / 2;
  return (std::cos(2 * Pi * cycles) + 1) * 0.5f;
}

float StressEvaluator::EstimateCurrentStress() const {
  float total = 0;
  for (const auto& source : sources_) total += source->EstimateCurrentStress();
  return total;
}

}  // namespace Ostrel::Nembra::RunnerMode
