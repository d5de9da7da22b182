#pragma once
#include "game/analytics/analytics_event.h"

// Events about quests, seasons and levels. Field names are part of the sent data.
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

struct BattlePassEvent final : AnalyticsEvent {
  std::string EventType;  // "view_pass", "claim_reward" (requested), "reward_earned" (received)
  std::string PassType;  // "free", "premium"
  int Tier = 0;
  std::string RewardId, CurrencyType, BpVersion;
  float CurrencySpent = 0;
  std::string EventName() const override { return "battlepass_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// The player bought the season's premium side on the result screen.
struct EndOfRunPurchaseEvent final : AnalyticsEvent {
  std::string RunId;
  bool BattlePassPurchased = true;
  std::string EventName() const override { return "endofrun_purchase"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// The player opened the platform's ranking.
struct LiveOpsEvent final : AnalyticsEvent {
  std::string Feature, Action, UserId;
  std::int64_t Position = 0, Score = 0;
  std::string EventName() const override { return "liveops_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
