/*
 * Computes an achievement's progress and spreads an added amount over its steps.
 */
#include "game/quests/achievements.h"

namespace Vantor::Quests {

float Achievement::GetNormalizedProgress() const {
  if (MaxCount <= 0) return 1;
  return static_cast<float>(std::clamp<std::int64_t>(Count, 0, MaxCount)) / static_cast<float>(MaxCount);
}

Amounts Achievement::CalculateSubAchievementUpdates(std::int64_t amount) const {
  Amounts updates;
  const auto fill = [&](const SubAchievement& step) {
    const std::int64_t taken = std::min(step.MaxCount - step.Count, amount);
    if (taken <= 0) return;
    updates.emplace_back(step.Id, taken);
    amount -= taken;
  };
  // Each step takes what it lacks: 6 over steps at 0 of 3 and 0 of 5 gives 3 and 3, leaving
  // nothing for the whole.
  for (const SubAchievement& step : SubAchievements) fill(step);
  fill(*this);
  return updates;
}

}  // namespace Vantor::Quests
