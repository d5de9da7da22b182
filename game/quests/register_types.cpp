/*
 * Registers the components, data assets and boot step of the quests with the engine, each under a
 * fixed name.
 */
#include "engine/data/register.h"
#include "game/quests/initialize_quests_boot_step.h"
#include "game/quests/quests_data.h"
#include "game/quests/screens/daily_quests_view.h"
#include "game/quests/screens/quests_of_run.h"

template <>
void engine::RegisterFolder<"game/quests">() {
  using namespace Vantor::Quests;
  // The names are texts of their own: renaming a class does not change the name under which it is
  // registered.
  Register<CumulativeQuestWidget>("CumulativeQuestWidget");
  Register<QuestOfRun>("QuestOfRun");
  Register<QuestsOfRun>("QuestsOfRun");
  Register<InitializeQuestsBootStep>("InitializeQuestsBootStep");
  Register<QuestCategoriesData>("QuestCategoriesData");
  Register<QuestCategoryTab>("QuestCategoryTab");
  Register<QuestRewardedCheckpoint>("QuestRewardedCheckpoint");
  Register<QuestWidget>("QuestWidget");
  Register<QuestsData>("QuestsData");
  Register<UI_QuestsGroup>("UI_QuestsGroup");
  Register<UI_ViewDailyQuests>("UI_ViewDailyQuests");
}
