/*
 * Writes the parameters of quest, progression, battle pass, purchase and ranking events. Each
 * method reads the fields that the sender has set and appends them to the caller's list, leaving
 * the event unchanged. The quoted text names the parameter, not the C++ member, so renaming a
 * member must leave the text alone.
 */
#include "game/analytics/progress_events.h"

// Parameters are sent in the order of these lists.
namespace Vantor::Analytics {

void QuestEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "QuestAction", QuestAction);
  AddParam(parameters, "QuestId", QuestId);
  AddParam(parameters, "QuestType", QuestType);
  AddParam(parameters, "QuestCriteria", QuestCriteria);
  // Left out altogether when empty, so this list yields four or five parameters.
  AddUnlessEmpty(parameters, "Rewards", Rewards);
}

void MetaPlayerProgressionEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ProgressionType", ProgressionType);
  AddParam(parameters, "Action", Action);
  // Passed on for the other actions too; a 0 may then be just the field's default.
  AddParam(parameters, "XpEarned", XpEarned);
  AddParam(parameters, "NewValue", NewValue);
  AddParam(parameters, "RewardId", RewardId);
  AddParam(parameters, "AchievementId", AchievementId);
  AddParam(parameters, "RunnerEquipped", RunnerEquipped);
  AddParam(parameters, "PetEquipped", PetEquipped);
  AddParam(parameters, "GearEquipped", GearEquipped);
}

void BattlePassEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "EventType", EventType);
  AddParam(parameters, "PassType", PassType);
  AddParam(parameters, "Tier", Tier);
  AddParam(parameters, "RewardId", RewardId);
  AddParam(parameters, "CurrencySpent", CurrencySpent);
  AddParam(parameters, "CurrencyType", CurrencyType);
  AddParam(parameters, "BpVersion", BpVersion);
}

void EndOfRunPurchaseEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "BattlePassPurchased", BattlePassPurchased);
}

void LiveOpsEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "Feature", Feature);
  AddParam(parameters, "Action", Action);
  AddParam(parameters, "UserId", UserId);
  // Position and Score are 64-bit, unlike the int counters of the other events here.
  AddParam(parameters, "Position", Position);
  AddParam(parameters, "Score", Score);
}

}  // namespace Vantor::Analytics
