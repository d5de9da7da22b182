#include "game/analytics/progress_events.h"

// In the order in which the fields are sent.
namespace Vantor::Analytics {

void QuestEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "QuestAction", QuestAction);
  AddParam(parameters, "QuestId", QuestId);
  AddParam(parameters, "QuestType", QuestType);
  AddParam(parameters, "QuestCriteria", QuestCriteria);
  AddUnlessEmpty(parameters, "Rewards", Rewards);
}

void MetaPlayerProgressionEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ProgressionType", ProgressionType);
  AddParam(parameters, "Action", Action);
  AddParam(parameters, "XpEarned", XpEarned);
  AddParam(parameters, "NewValue", NewValue);
  AddParam(parameters, "RewardId", RewardId);
  AddParam(parameters, "AchievementId", AchievementId);
  AddParam(parameters, "RunnerEquipped", RunnerEquipped);
  AddParam(parameters, "PetEquipped", PetEquipped);
  AddParam(parameters, "GearEquipped", GearEquipped);
}

}  // namespace Vantor::Analytics
