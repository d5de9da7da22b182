#pragma once
#include "services/backend/nakama_system.h"
#include "services/backend/rewards.h"

namespace services {

// An amount to reach, such as 10 jumps. An achievement has steps, and each step is reached and claimed by itself.
struct SubAchievement {
  std::string Id, Name;
  std::int64_t Count = 0, MaxCount = 0;
  std::int64_t ClaimTime = 0;  // Unix seconds; 0: not claimed
  Entries<std::string> Properties;
  AvailableRewards Reward;

  bool IsCompleted() const { return Count >= MaxCount; }
  bool IsClaimed() const { return ClaimTime > 0; }
  bool CanBeClaimed() const { return IsCompleted() && !IsClaimed(); }
  std::string Property(std::string_view name) const;  // returns an empty text if there is no such property
};
struct Achievement : SubAchievement {
  std::string Category;
  std::vector<SubAchievement> SubAchievements;  // in the order in which they are reached
  std::int64_t Begins = 0, Ends = 0;  // Unix seconds; at the end the progress starts over. 0: it never does

  bool HasClaimableSubAchievements() const;
  float GetNormalizedProgress() const;  // 0 to 1

  // Fills the steps one after the other, and adds what is left to the achievement itself.
  Amounts CalculateSubAchievementUpdates(std::int64_t amount) const;
};

// Quests, account levels and the season pass: the backend counts the player's progress and pays the rewards.
class AchievementsSystem final : public BackendSystem {
 public:
  explicit AchievementsSystem(NakamaSystem& server);
  const std::string& Name() const override;

  const std::vector<Achievement>& All() const { return all_; }  // with the progress that the backend has not booked yet
  const Achievement* FindByCategory(std::string_view category) const;  // the first achievement of the category, or null
  const SubAchievement* Find(std::string_view id) const;  // an achievement or a step; null if there is none

  engine::Task<> Initialize() override;
  engine::Task<> Refresh() override;
  // Adds progress by the id of an achievement or a step. It counts for the day and the season in which it `began` (Unix
  // seconds; 0: now). The outbox keeps it until the backend has answered, in this game or a later one. The backend
  // books a `request` id once; left empty, a random one is made.
  engine::Task<> Update(Amounts progress, std::int64_t began = 0, std::string request = {});
  // The request of Update: see Outbox::Prepare.
  nlohmann::ordered_json Prepare(const Amounts& progress, std::int64_t began, const std::string& request) const;
  // For totals that the game counts itself, such as the number of pets: the backend raises the progress to that total.
  // Several devices may send the same total; it counts once.
  engine::Task<> Reach(Amounts counts);
  // Progress for a price: the backend books both in one step. If no answer comes, the purse still holds the price, and
  // the player may try again.
  engine::Task<> Exchange(Amounts progress, Amounts paid);
  // Claims all of these or none, after adding `progress` in the same step. TakenAlready when another device was faster;
  // `All` then shows what it has claimed. `request`: as for Update.
  engine::Task<GrantedReward> Claim(std::vector<std::string> ids, Amounts progress = {}, std::string request = {});
  // The request that Claim sends for one achievement, for the outbox (see Outbox::Prepare). Once it is booked, Claim
  // gives the same reward under the same `request` id.
  nlohmann::ordered_json PrepareClaim(const std::string& id, const std::string& request) const;
  struct FormerClaims {
    std::vector<std::string> Claimed;  // ids of achievements and steps
    GrantedReward Reward;
  };
  // Claims the achievements that were complete when their day or season ended. They count towards the steps of that
  // day's achievement `steps`, unless the backend remembers another one. The same `request` id gets the same answer.
  engine::Task<FormerClaims> ClaimFormer(std::string steps, std::string request);

  engine::Event<> Changed;

 private:
  void TakeOver(const nlohmann::ordered_json& achievements);
  void AddUnansweredProgress();
  engine::Task<nlohmann::ordered_json> AskForRewards(std::string procedure, nlohmann::ordered_json request);

  engine::Ref<NakamaSystem> server_;
  std::vector<Achievement> answered_, all_;
};

}  // namespace services
