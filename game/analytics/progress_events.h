#pragma once
#include "game/analytics/analytics_event.h"

// What is counted of errands, seasons and levels. Field names are part of what is sent.
namespace Vantor::Analytics {

struct QuestEvent final : AnalyticsEvent {
  std::string QuestAction;  // "start", "completed", "claim_reward"
  std::string QuestId, QuestType, QuestCriteria, Rewards;
  std::string EventName() const override { return "quest_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct MetaPlayerProgressionEvent final : AnalyticsEvent {
  std::string ProgressionType;  // "AccountLevel", "BattlePass", "Quest"
  std::string Action;  // "LevelUp", "XpEarned", "RewardClaimed"
  int XpEarned = 0, NewValue = 0;
  std::string RewardId, AchievementId, RunnerEquipped, PetEquipped, GearEquipped;
  std::string EventName() const override { return "meta_player_progression"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
