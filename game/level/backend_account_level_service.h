#pragma once
#include "game/account/account_level_service.h"
#include "game/account/purse/counted_currency.h"
#include "services/backend/achievements_system.h"

namespace Vantor::AccountLevel {

// The player's level as the backend keeps it: an achievement whose steps are the levels. Experience fills them, and
// claiming one pays its gifts.
class BackendAccountLevelService final : public Object, public AccountLevelService {
 public:
  BackendAccountLevelService();
  const std::string& Name() const override;

  int PlayerLevel() const override;  // up to which the gifts are claimed
  bool CanLevelUp() const override { return !isRefused_ && AccountLevelService::CanLevelUp(); }
  int PlayerAccumulatedExperience() const override;
  Progress ProgressWith(int more) const override;
  int ExperienceToReach(int level) const override;
  int GetUnlockLevel(FeatureUnlockKey key) const override;
  bool IsFeatureUnlocked(FeatureUnlockKey key) const override;
  int LevelThatGives(std::string_view itemId) const override;
  RunExperience GetRunExperienceFromDistance(int metres) const override;
  void ApplyRunExperience(int metres) override;

  float LevelBasedScoreMultiplier() const override { return ScoreMultiplierOf(ForecastedPlayerLevel()); }
  float ScoreMultiplierOf(int level) const;  // what it adds to that of every run
  const std::vector<SubAchievement>& Levels() const;  // the first is level 1, which everybody has
  FeatureUnlockKey GetUnlockedFeature(int level) const;
  Task<> IncreaseXp(std::int64_t amount, Amounts paid = {});
  Task<GrantedReward> ClaimLevelReward(std::string levelId);
  // One after the other, the lowest first, and gives all of it. Those behind one that fails wait for another time.
  Task<GrantedReward> ClaimLevelRewards(std::vector<std::string> levelIds);

 private:
  Task<> AddRunExperience(int metres);
  const Achievement* Record() const;
  float Setting(std::string_view name) const;  // 0 without one

  Owned<CountedCurrency> experience_;
  bool isRefused_ = false;  // a gift, for good: the player may run without it, and asks again at the next start
};

}  // namespace Vantor::AccountLevel
