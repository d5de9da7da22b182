#pragma once
#include "engine/data/describe.h"
#include "engine/routines/task.h"
#include "game/criteria/criteria_client.h"
#include "services/backend/achievements_system.h"

namespace Vantor::Quests {

enum class QuestCategory { FTUE, Daily, Season, PlayerAchievement };
EnumNames<QuestCategory> NamesOf(QuestCategory);

// The player's quests. They are achievements of the backend; the game chooses the day's five and counts. Those that it
// gives out stay valid until OnUpdated.
class DailyQuestsService : public Object, public Criteria::ICriteriaClient {
 public:
  struct QuestsGroup {
    std::int64_t StartTimeSec = 0;  // server time; 0: open
    std::vector<const services::Achievement*> Quests;
  };
  virtual std::vector<QuestsGroup> Groups(QuestCategory category) const = 0;
  virtual const services::Achievement* CumulativeQuest(QuestCategory category) const = 0;  // null without one
  virtual bool IsCategoryEnabled(QuestCategory category) const = 0;
  virtual bool ShouldShowCallToAction(QuestCategory category) const = 0;  // something waits to be taken
  bool ShouldShowCallToAction() const;  // anywhere
  virtual bool HasNewContent(QuestCategory category) const = 0;  // since MarkAsSeen
  bool NeedsAttention() const;  // something waits to be taken, or is new
  virtual void MarkAsSeen(QuestCategory category) = 0;
  virtual std::int64_t SecondsToNewDay() const = 0;
  // A quest or a checkpoint of the day; all that is ready when `id` is empty. One after the other: what an earlier
  // claim has taken already gives nothing.
  virtual Task<services::GrantedReward> Claim(std::string id) = 0;
  // For quests that were finished, but not claimed when their day ended. Told once.
  virtual services::GrantedReward TakeWhatMidnightPaid() = 0;

  // What the run, or else the latest one, has finished or brought closer: the nearest first.
  struct RunProgress {
    services::Achievement Quest;  // as it stands now
    std::int64_t Gained = 0;
  };
  virtual std::vector<RunProgress> BroughtByRun() const = 0;

  Event<> OnUpdated;
  Event<bool> OnAttentionNeeded;  // tells NeedsAttention()
  Event<> OnMidnightPaid;
  Event<const services::Achievement&> OnQuestCompletedEvent;  // in a run, once; a deed only where no platform tells it
};

}  // namespace Vantor::Quests
