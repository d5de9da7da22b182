#include "game/quests/daily_quests_service.h"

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
  for (const auto& [name, category] : NamesOf(QuestCategory()))
    if (ShouldShowCallToAction(category)) return true;
  return false;
}

}  // namespace Vantor::Quests
