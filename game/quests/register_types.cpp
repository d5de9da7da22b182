#include "engine/data/register.h"
#include "game/quests/initialize_quests_boot_step.h"
#include "game/quests/quests_data.h"
#include "game/quests/screens/daily_quests_view.h"

template <>
void engine::RegisterFolder<"game/quests">() {
  using namespace Vantor::Quests;
  Register<CumulativeQuestWidget>("CumulativeQuestWidget");
  Register<InitializeQuestsBootStep>("InitializeQuestsBootStep");
  Register<QuestCategoriesData>("QuestCategoriesData");
  Register<QuestCategoryTab>("QuestCategoryTab");
  Register<QuestRewardedCheckpoint>("QuestRewardedCheckpoint");
  Register<QuestWidget>("QuestWidget");
  Register<QuestsData>("QuestsData");
  Register<UI_QuestsGroup>("UI_QuestsGroup");
  Register<UI_ViewDailyQuests>("UI_ViewDailyQuests");
}
