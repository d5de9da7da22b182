#pragma once
#include "game/account/account_level_service.h"
#include "game/account/purse/counted_currency.h"
#include "services/backend/achievements_system.h"

namespace Vantor::AccountLevel {

// The player's level, stored by the backend as an achievement with one step for each level. Experience fills the steps,
// and claiming a step pays its rewards.
class BackendAccountLevelService final : public Object, public AccountLevelService {
 public:
  BackendAccountLevelService();
  const std::string& Name() const override;

  int PlayerLevel() const override;  // highest level whose rewards were claimed
  bool CanLevelUp() const override { return !isRefused_ && AccountLevelService::CanLevelUp(); }
  int PlayerAccumulatedExperience() const override;
  Progress ProgressToNextLevel() const override;
  int GetTotalXpNeededForLevel(int level) const override;
  int GetUnlockLevel(FeatureUnlockKey key) const override;
  bool IsFeatureUnlocked(FeatureUnlockKey key) const override;
  int LevelThatGives(std::string_view itemId) const override;
  RunExperience GetRunExperienceFromDistance(int metres) const override;
  void ApplyRunExperience(int metres, const std::string& request = {}) override;

  float LevelBasedScoreMultiplier() const override { return ScoreMultiplierOf(ForecastedPlayerLevel()); }
  float ScoreMultiplierOf(int level) const;  // added to the score multiplier of every run
  // The first entry is level 1, which needs no experience.
  const std::vector<SubAchievement>& Levels() const { return Record().SubAchievements; }
  FeatureUnlockKey GetUnlockedFeature(int level) const;
  Task<> IncreaseXp(std::int64_t amount, Amounts paid = {});
  Task<GrantedReward> ClaimLevelReward(std::string levelId);

 private:
  Task<> AddRunExperience(int metres, std::string request);
  const Achievement& Record() const;  // without levels until they are loaded
  float Setting(std::string_view name) const;  // 0 if the setting is missing

  Owned<CountedCurrency> experience_;
  // The backend refused a reward for good; the player may run without it, and the game tries again after its next
  // start.
  bool isRefused_ = false;
};

}  // namespace Vantor::AccountLevel
