#pragma once
#include "services/backend/nakama_system.h"
#include "services/backend/rewards.h"

namespace services {

// Something to reach: so much of it. Its steps are reached and claimed each by itself.
struct SubAchievement {
  std::string Id, Name;
  std::int64_t Count = 0, MaxCount = 0;
  std::int64_t ClaimTime = 0;  // Unix seconds; 0: not claimed
  Entries<std::string> Properties;
  AvailableRewards Reward;

  bool IsCompleted() const { return Count >= MaxCount; }
  bool IsClaimed() const { return ClaimTime > 0; }
  bool CanBeClaimed() const { return IsCompleted() && !IsClaimed(); }
  std::string Property(std::string_view name) const;  // empty when there is none
};
struct Achievement : SubAchievement {
  std::string Category;
  std::vector<SubAchievement> SubAchievements;  // in their order
  std::int64_t Begins = 0, Ends = 0;  // Unix seconds; then all of it starts over. 0: never

  bool HasClaimableSubAchievements() const;
  float GetNormalizedProgress() const;  // 0 to 1

  // How an amount fills the steps, one after the other, and then the whole.
  Amounts CalculateSubAchievementUpdates(std::int64_t amount) const;
};

// Quests, levels, passes: what the backend counts for the player, and what it pays for it.
class AchievementsSystem final : public BackendSystem {
 public:
  explicit AchievementsSystem(NakamaSystem& server);
  const std::string& Name() const override;

  const std::vector<Achievement>& All() const { return all_; }  // with the progress that is still on its way
  const Achievement* FindByCategory(std::string_view category) const;  // the first, or null

  engine::Task<> Initialize() override;
  engine::Task<> Refresh() override;
  // Adds progress, by the id of an achievement or a step, for the day and the season in which it `began`; 0: now. Kept
  // until the backend has answered, in this game or a later one.
  engine::Task<> Update(Amounts progress, std::int64_t began = 0);
  // What follows a count of its own has come that far: it is told by each of the player's devices, and counts once.
  engine::Task<> Reach(Amounts counts);
  // Progress for a price that is paid in the same step. Without an answer it may be asked again: what is paid for stays
  // in the purse until then.
  engine::Task<> Exchange(Amounts progress, Amounts paid);
  // All of them or none; TakenAlready when another device was faster, and `All` shows it. The progress is added before,
  // in the same step: what it completes may be among them.
  engine::Task<GrantedReward> Claim(std::vector<std::string> ids, Amounts progress = {});
  // What was complete when its day or season ended, and nobody had claimed. It counts towards the steps of that day:
  // those of this achievement, unless the backend knows better.
  engine::Task<GrantedReward> ClaimFormer(std::string steps);

  engine::Event<> Changed;

 private:
  void TakeOver(const nlohmann::ordered_json& achievements);
  void AddWhatIsOnItsWay();
  bool IsClaimed(std::string_view id) const;
  engine::Task<GrantedReward> AskForGifts(std::string procedure, nlohmann::ordered_json request);

  engine::Ref<NakamaSystem> server_;
  std::vector<Achievement> answered_, all_;
};

}  // namespace services
