#pragma once
#include "engine/data/describe.h"
#include "engine/routines/task.h"
#include "game/criteria/criteria_client.h"
#include "services/backend/achievements_system.h"

namespace Vantor::Quests {

enum class QuestCategory { FTUE, Daily, Season, PlayerAchievement };
EnumNames<QuestCategory> NamesOf(QuestCategory);

// The player's errands. They are achievements of the backend; the game chooses the day's five and counts.
class DailyQuestsService : public Object, public Criteria::ICriteriaClient {
 public:
  struct QuestsGroup {
    std::int64_t StartTimeSec = 0;  // server time; 0: open
    std::vector<const services::Achievement*> Quests;
  };
  virtual std::vector<QuestsGroup> Groups(QuestCategory category) const = 0;
  virtual const services::Achievement* CumulativeQuest(QuestCategory category) const = 0;  // null without one
  virtual bool IsCategoryEnabled(QuestCategory category) const = 0;
  virtual bool ShouldShowCallToAction(QuestCategory category) const = 0;
  bool ShouldShowCallToAction() const;  // anywhere
  virtual void MarkAsSeen(QuestCategory category) = 0;
  virtual std::int64_t SecondsToNewDay() const = 0;
  // An errand, a checkpoint of the day, or all that is ready.
  virtual Task<services::GrantedReward> Claim(std::string id) = 0;

  Event<> OnUpdated;
  Event<bool> OnAttentionNeeded;
  Event<const services::Achievement&> OnQuestCompletedEvent;  // in a run, once

  static std::string DescriptionOf(const services::Achievement& quest);
};

}  // namespace Vantor::Quests
