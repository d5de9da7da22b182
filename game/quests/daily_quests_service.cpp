#include "game/quests/daily_quests_service.h"

#include <algorithm>

namespace Vantor::Quests {

EnumNames<QuestCategory> NamesOf(QuestCategory) {
  static constexpr std::pair<std::string_view, QuestCategory> names[] = {
      {"FTUE", QuestCategory::FTUE},
      {"Daily", QuestCategory::Daily},
      {"Season", QuestCategory::Season},
      {"PlayerAchievement", QuestCategory::PlayerAchievement}};
  return names;
}

bool DailyQuestsService::ShouldShowCallToAction() const {
  return std::ranges::any_of(NamesOf(QuestCategory()),
                             [this](const auto& one) { return ShouldShowCallToAction(one.second); });
}

bool DailyQuestsService::HasCumulativeQuestRewards(QuestCategory category) const {
  const services::Achievement* const steps = IsCategoryEnabled(category) ? CumulativeQuest(category) : nullptr;
  return steps && (steps->CanBeClaimed() || steps->HasClaimableSubAchievements());
}
bool DailyQuestsService::HasCumulativeQuestRewards() const {
  return std::ranges::any_of(NamesOf(QuestCategory()),
                             [this](const auto& one) { return HasCumulativeQuestRewards(one.second); });
}

}  // namespace Vantor::Quests
