#pragma once
#include <map>
#include <set>

#include "game/account/records/saved_records.h"
#include "game/quests/daily_quests_service.h"
#include "game/quests/quest_trackers.h"

namespace Vantor::Quests {

// Quests that are stored and paid by the backend.
class BackendDailyQuestsService final : public DailyQuestsService {
 public:
  BackendDailyQuestsService();  // registers itself with the criteria system
  const std::string& Name() const override;
  Task<> FollowTheDays();  // waits for each new day; never ends

  std::vector<QuestsGroup> Groups(QuestCategory category) const override;
  const Achievement* CumulativeQuest(QuestCategory category) const override;
  bool IsCategoryEnabled(QuestCategory category) const override;
  bool ShouldShowCallToAction(QuestCategory category) const override;
  bool HasNewContent(QuestCategory category) const override;
  void MarkAsSeen(QuestCategory category) override;
  std::int64_t SecondsToNewDay() const override;
  Task<services::GrantedReward> Claim(std::string id) override;
  bool IsClaiming() const override { return isClaiming_; }
  services::GrantedReward TakeMidnightRewards() override;
  void ResetFirstPartyAchievements() override { FirstPartySynced_.clear(); }
  std::vector<RunProgress> TrackedByRun() const override;

  RunTrackers GetRunValueTrackers() override;
  Task<> OnRunTrackersUpdated(RunTrackers trackers) override;
  void PrepareRequests(const RunTrackers& trackers, nlohmann::ordered_json& requests) override;
  StaticTrackers GetStaticTrackersForCriteria(Criteria::CriteriaTrigger trigger) override;
  Task<> OnStaticTrackersUpdate(StaticTrackers trackers) override;
  void PrepareStaticRequests(const StaticTrackers& trackers, nlohmann::ordered_json& requests) override;

 private:
  struct Claimable {
    std::vector<std::string> Ids;  // of quests and steps of the day
    Amounts Progress;  // progress of the day's steps that results from claiming these quests
  };
  using Wanted = std::function<bool(QuestCategory category, std::string_view id)>;

  static AchievementsSystem& Achievements();
  // For analytics. `rewards`: see SerializeRewardsAmounts.
  static void LogQuest(const char* action, const Achievement& quest, std::string rewards = "");

  bool IsCounted(QuestCategory category) const;  // progress is counted, even if the player cannot open the screen yet
  std::int64_t NextSeasonQuests() const;
  std::vector<const Achievement*> ActiveQuests(QuestCategory category) const;  // without those that open later
  std::vector<const Achievement*> ActiveQuests() const;  // all that are counted now
  const Achievement* Find(std::string_view id) const;
  bool IsQuestSupported(const Achievement& quest) const;
  void OnAchievementsChanged();

  // ---- the day ----
  static const Achievement* QuestOfToday();  // any one, for the times of its day; null without quests
  Task<> BeginDayWhenItIsTime();
  bool IsDayOver() const;  // true until quests are picked for today
  Task<> PayFormerDays();
  void KeepForHub(const services::GrantedReward& paid);
  // These change the record, which their caller saves. They return false if there is nothing to pick.
  bool PickNewCumulativeQuest();
  bool PickDay();
  std::vector<std::string> PickNewDailyQuests(const std::vector<std::string>& excluded) const;
  bool CheckFtueCompletion();  // true if the first steps are complete since now

  // ---- progress ----
  void OnQuestCompleted(const QuestCriteriaRunValueTracker& tracker);
  std::vector<std::string> WithCounters(std::vector<std::string> completed) const;
  Task<> SendReached(Amounts counts, std::vector<std::string> completed);
  void UpdateLifetimeQuests();
  Task<> SyncFirstPartyAchievementsProgress();
  Task<> CompleteFirstPartyAchievement(Achievement quest);
  Task<> TellPlatform(std::string id, std::int64_t count, float percent);

  Claimable FindClaimable(const Wanted& isWanted) const;
  Task<services::GrantedReward> ClaimAll(Wanted isWanted);
  Task<services::GrantedReward> ClaimFormer();
  // Makes statistics and quests count a claim, and reports it. `request`: the id under which it was booked.
  void CountClaim(const std::string& request, const std::vector<std::string>& claimed,
                  const services::GrantedReward& reward) const;

  std::int64_t runBegan_ = 0;
  std::string requestOfRun_;  // id under which the run's progress is sent
  std::vector<std::shared_ptr<QuestCriteriaRunValueTracker>> ActiveRunValueTrackers_;  // kept until the next run starts
  bool isClaiming_ = false, hasPaidFormerDays_ = false;
  services::GrantedReward paidAtMidnight_;
  // Progress that was already reported to the platform, by achievement.
  std::map<std::string, std::int64_t> FirstPartySynced_;
  mutable std::set<std::string> ignored_;  // unsupported quests with a warning in the log already
};

}  // namespace Vantor::Quests
