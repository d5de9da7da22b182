#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/describe.h"
#include "engine/data/event.h"
#include "game/names.h"

namespace Vantor::AccountLevel {

enum class FeatureUnlockKey { None, Unlocks_Quests, Unlocks_Pets, Unlocks_Shop, Unlocks_BattlePass };
EnumNames<FeatureUnlockKey> NamesOf(FeatureUnlockKey);

// The player's account level, and the features that it unlocks. This base class stands in where no levels are kept:
// then all features are unlocked.
class AccountLevelService {
 public:
  virtual ~AccountLevelService() = default;
  virtual int PlayerLevel() const { return 1; }
  virtual int PlayerAccumulatedExperience() const { return 0; }
  struct Progress {
    int Has = 0, Needs = 0;  // experience within the current level; Needs is 0 at the highest level
    int Level = 1;  // the level that the experience is enough for
  };
  virtual Progress ProgressToNextLevel() const { return {}; }
  int ForecastedPlayerLevel() const { return ProgressToNextLevel().Level; }
  virtual int GetTotalXpNeededForLevel(int /*level*/) const { return 0; }  // the last level's for those beyond it
  int ExperienceToReach(int level) const;  // the experience that is still missing
  virtual bool CanLevelUp() const { return PlayerLevel() < ForecastedPlayerLevel(); }
  Event<int> OnXpUpdated;  // passes the added experience
  Event<int> OnLevelUp;  // passes the level whose rewards were claimed
  Event<FeatureUnlockKey> OnFeatureUnlocked;

  virtual int GetUnlockLevel(FeatureUnlockKey) const { return 1; }
  virtual bool IsFeatureUnlocked(FeatureUnlockKey) const { return true; }
  static bool IsUnlocked(FeatureUnlockKey feature);  // also true if no levels are kept
  static std::string LockedMessage(FeatureUnlockKey feature);  // the level at which it opens; empty if it is open
  virtual int LevelThatGives(std::string_view /*itemId*/) const { return 0; }  // returns 0 if no level gives the item
  struct RunExperience {
    int Base = 0;
    float Multiplier = 1;  // higher for players who own the season's premium side
    float MultiplierWithSeason = 1;  // multiplier for players who own the premium side
    int Total() const;
    int TotalWithSeason() const { return RunExperience{Base, MultiplierWithSeason}.Total(); }
  };
  virtual RunExperience GetRunExperienceFromDistance(int /*metres*/) const { return {}; }
  int GetRunTotalExperienceFromDistance(int metres) const { return GetRunExperienceFromDistance(metres).Total(); }
  std::optional<int> RunExperienceOverride;  // reward of a lesson's run, whatever its length; the hub clears it
  // Grants the experience for that distance. The backend books a `request` id once; left empty, a random one is made.
  virtual void ApplyRunExperience(int /*metres*/, const std::string& /*request*/ = {}) {}
  virtual float LevelBasedScoreMultiplier() const { return 0; }  // bonus that is added to the score's multiplier
};

}  // namespace Vantor::AccountLevel
