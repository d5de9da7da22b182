#pragma once
#include <optional>
#include <string_view>

#include "engine/data/describe.h"
#include "engine/data/event.h"
#include "game/names.h"

namespace Vantor::AccountLevel {

enum class FeatureUnlockKey { None, Unlocks_Quests, Unlocks_Pets, Unlocks_Shop, Unlocks_BattlePass, Unlocks_Map };
EnumNames<FeatureUnlockKey> NamesOf(FeatureUnlockKey);

// The player's account level, and which features it has opened. Where no backend keeps one, all is open from the start.
class AccountLevelService {
 public:
  virtual ~AccountLevelService() = default;
  virtual int PlayerLevel() const { return 1; }
  virtual int PlayerAccumulatedExperience() const { return 0; }
  struct Progress {
    int Has = 0, Needs = 0;  // experience; at the highest level it needs none
    int Level = 1;  // which the experience is enough for
  };
  Progress ProgressToNextLevel() const { return ProgressWith(0); }
  int ForecastedPlayerLevel() const { return ProgressToNextLevel().Level; }
  virtual Progress ProgressWith(int /*more*/) const { return {}; }  // experience than there is; below 0 less
  virtual int ExperienceToReach(int /*level*/) const { return 0; }  // what the player lacks for it
  virtual bool CanLevelUp() const { return PlayerLevel() < ForecastedPlayerLevel(); }
  Event<int> OnXpUpdated;  // what was added
  Event<int> OnLevelUp;  // whose gifts were claimed
  Event<FeatureUnlockKey> OnFeatureUnlocked;

  virtual int GetUnlockLevel(FeatureUnlockKey) const { return 1; }
  virtual bool IsFeatureUnlocked(FeatureUnlockKey) const { return true; }
  static bool IsOpen(FeatureUnlockKey feature);  // also where nobody keeps levels
  virtual int LevelThatGives(std::string_view /*itemId*/) const { return 0; }  // 0: none does
  struct RunExperience {
    int Own = 0;
    float Times = 1;  // more for who has both sides of the season
    float TimesWithSeason = 1;  // what it would be then
    int Total() const;
    int TotalWithSeason() const { return RunExperience{Own, TimesWithSeason}.Total(); }
  };
  virtual RunExperience GetRunExperienceFromDistance(int /*metres*/) const { return {}; }
  int GetRunTotalExperienceFromDistance(int metres) const { return GetRunExperienceFromDistance(metres).Total(); }
  std::optional<int> RunExperienceOverride;  // what a lesson's run brings, however long it is; the hub clears it
  virtual void ApplyRunExperience(int /*metres*/) {}  // the player gets that
  virtual float LevelBasedScoreMultiplier() const { return 0; }  // added to the score's multiplier
};

}  // namespace Vantor::AccountLevel
