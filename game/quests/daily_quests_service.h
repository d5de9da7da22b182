#pragma once
#include "engine/data/describe.h"
#include "engine/routines/routine.h"
#include "engine/routines/task.h"
#include "game/criteria/criteria_client.h"
#include "services/backend/achievements_system.h"

namespace Vantor::Quests {

enum class QuestCategory { FTUE, Daily, Season, PlayerAchievement };
EnumNames<QuestCategory> NamesOf(QuestCategory);

// The player's quests. They are achievements of the backend; the game picks five for each day and counts their
// progress. Pointers to achievements are valid until the backend's next answer.
class DailyQuestsService : public Object, public Criteria::ICriteriaClient {
 public:
  struct QuestsGroup {
    std::int64_t StartTimeSec = 0;  // server time; 0: already open
    std::vector<const services::Achievement*> Quests;
  };
  virtual std::vector<QuestsGroup> Groups(QuestCategory category) const = 0;
  // Null if the category has none.
  virtual const services::Achievement* CumulativeQuest(QuestCategory category) const = 0;
  virtual bool IsCategoryEnabled(QuestCategory category) const = 0;
  // True if a reward can be claimed, other than that of a player achievement; without an argument: in any category.
  virtual bool ShouldShowCallToAction(QuestCategory category) const = 0;
  bool ShouldShowCallToAction() const;
  // True if the cumulative quest or one of its steps can be claimed; without an argument: in any category.
  bool HasCumulativeQuestRewards(QuestCategory category) const;
  bool HasCumulativeQuestRewards() const;
  // Whether a claimed quest of the category brings its cumulative quest on.
  bool ShouldAdvanceCumulativeQuest(QuestCategory category) const;
  struct Taken {
    int Quests = 0, Of = 0;
  };
  Taken TakenOf(QuestCategory category) const;
  // Fills a text such as "{0} of {1} taken" with these numbers.
  std::string HowManyAreTaken(QuestCategory category, std::string_view text) const;
  virtual bool HasNewContent(QuestCategory category) const = 0;  // true if quests were added since MarkAsSeen
  virtual void MarkAsSeen(QuestCategory category) = 0;
  virtual std::int64_t SecondsToNewDay() const = 0;
  bool KnowsSeason() const;  // false until the quests of a new season have come
  // Claims a quest with its steps, or a single step; with an empty `id` everything that can be claimed. Claims run one
  // after another, and nothing is paid twice.
  virtual Task<services::GrantedReward> Claim(std::string id) = 0;
  virtual bool IsClaiming() const = 0;  // true: quests may have been claimed already that look ready
  // Rewards of quests that were finished, but not claimed by the end of their day. Returned only once.
  virtual services::GrantedReward TakeMidnightRewards() = 0;

  // Forgets which progress the platform knows, so that the next change reports all of it again.
  virtual void ResetFirstPartyAchievements() = 0;

  // Progress of a quest in the current run, or else in the last one.
  struct RunProgress {
    services::Achievement Quest;  // with its current count
    std::int64_t Gained = 0;
  };
  virtual std::vector<RunProgress> TrackedByRun() const = 0;  // all quests that the run counts, the nearest first
  std::vector<RunProgress> BroughtByRun() const;  // those that the run has advanced

  Event<> OnUpdated;
  Event<> OnFullRefresh;  // a new day, the end of the first steps, a failed claim: the page is built anew
  Event<bool> OnAttentionNeeded;  // called with ShouldShowCallToAction(), or true for the quests of a new day
  Event<> OnMidnightPaid;
  // Called once for a quest that is completed in a run; not for player achievements.
  Event<const services::Achievement&> OnQuestCompletedEvent;

 protected:
  bool CallsThePlayer(QuestCategory category) const;  // false: finished quests of the category raise no mark
};

// Reports the day's login to the quests, those of a new season included.
Routine CountLogin();

}  // namespace Vantor::Quests
