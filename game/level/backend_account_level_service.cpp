/*
 * Derives the player's level from a backend record whose steps are the levels, and adds experience
 * to it. A level counts as reached only when it is both completed and claimed. Experience of a run
 * first goes into the purse as the currency "xp"; experience_ then hands it to IncreaseXp, which
 * exchanges it for progress. ClaimLevelReward takes the reward of a level and reports the level
 * and the opened feature. Answers of the backend replace the record, so no reference into it may
 * be used after an await.
 */
#include "game/level/backend_account_level_service.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/log_progression.h"
#include "game/season/battle_pass_service.h"
#include "services/backend/backend_error.h"

namespace Vantor::AccountLevel {

static AchievementsSystem& Achievements() { return Services().Resolve<AchievementsSystem>(); }

BackendAccountLevelService::BackendAccountLevelService() {
  // The purse's "xp" can be turned into progress only when the levels are known. The negative
  // amount is the payment that takes it out of the purse.
  experience_ = MakeOwned<CountedCurrency>(
      "xp", [this] { return !Levels().empty(); },
      [this](std::int64_t amount) {
        return IncreaseXp(amount, {{"xp", -amount}});
      });
  // Counts again whenever the achievements change, since that is also when the levels arrive.
  Achievements().Changed.Add(experience_.get(), &CountedCurrency::Count);
}
const std::string& BackendAccountLevelService::Name() const {
  static const std::string name = "AccountLevel";
  return name;
}

// Gives an empty record while there is none, so callers see a list without levels instead of a
// null.
const Achievement& BackendAccountLevelService::Record() const {
  static const Achievement none;
  const Achievement* const record = Achievements().FindByCategory("AccountLevel");
  return record ? *record : none;
}

float BackendAccountLevelService::Setting(std::string_view name) const {
  return ParseNumber<float>(Record().Property(name)).value_or(0);
}

// ---- how far the player is ----

int BackendAccountLevelService::PlayerLevel() const {
  int level = 1;  // level 1 needs no claim
  // Levels()[level] is the level after the current one. The count stops at the first gap: with
  // levels 2 and 4 claimed but not 3, the player is at level 2.
  while (level < static_cast<int>(Levels().size()) && Levels()[level].IsCompleted() && Levels()[level].IsClaimed())
    ++level;
  return level;
}
int BackendAccountLevelService::PlayerAccumulatedExperience() const {
  std::int64_t sum = 0;
  for (const SubAchievement& level : Levels()) sum += std::min(level.Count, level.MaxCount);
  return static_cast<int>(sum);
}

AccountLevelService::Progress BackendAccountLevelService::ProgressToNextLevel() const {
  int has = PlayerAccumulatedExperience(), level = 0;
  for (const SubAchievement& next : Levels()) {
    const int needs = static_cast<int>(next.MaxCount);
    // With steps of 0, 100 and 200 and 150 collected, the first two are used up and 50 of 200
    // remain at level 2.
    if (has < needs) return {has, needs, std::max(level, 1)};
    has -= needs;
    ++level;
  }
  return {.Level = std::max(level, 1)};
}

int BackendAccountLevelService::GetTotalXpNeededForLevel(int level) const {
  std::int64_t sum = 0;
  // The view must not get a negative count. A level beyond the last one gives the sum of all
  // steps.
  for (const SubAchievement& step : Levels() | std::views::take(std::max(level, 0))) sum += step.MaxCount;
  return static_cast<int>(sum);
}

float BackendAccountLevelService::ScoreMultiplierOf(int level) const {
  if (Levels().empty()) return 0;
  // Returns only what is added to the plain score: a property of 1.25 gives 0.25, and a missing
  // one gives 0.
  return ParseNumber<float>(Levels()[level - 1].Property("score_multiplier")).value_or(1) - 1;
}

static FeatureUnlockKey FeatureNamedBy(const SubAchievement& level) {
  return EnumFrom<FeatureUnlockKey>(level.Property("feature_unlock")).value_or(FeatureUnlockKey::None);
}
int BackendAccountLevelService::GetUnlockLevel(FeatureUnlockKey key) const {
  if (key == FeatureUnlockKey::None) return 1;
  int unlockedAt = 1;  // features that no level names are always unlocked
  for (int level = 1; level <= static_cast<int>(Levels().size()); ++level)
    if (FeatureNamedBy(Levels()[level - 1]) == key) unlockedAt = level;
  return unlockedAt;
}
FeatureUnlockKey BackendAccountLevelService::GetUnlockedFeature(int level) const {
  const FeatureUnlockKey key = FeatureNamedBy(Levels()[level - 1]);
  // If two levels name the feature, the later one unlocks it.
  return GetUnlockLevel(key) == level ? key : FeatureUnlockKey::None;
}
bool BackendAccountLevelService::IsFeatureUnlocked(FeatureUnlockKey key) const {
  return PlayerLevel() >= GetUnlockLevel(key);
}

// Returns the first level with the item among its guaranteed rewards, counted from 1, or 0 if no
// level has it.
int BackendAccountLevelService::LevelThatGives(std::string_view itemId) const {
  const auto gives = [&](const SubAchievement& level) { return Lookup(level.Reward.Always, itemId) != nullptr; };
  const auto found = std::ranges::find_if(Levels(), gives);
  return found == Levels().end() ? 0 : static_cast<int>(found - Levels().begin()) + 1;
}

// ---- experience ----

static Analytics::MetaPlayerProgressionEvent ProgressOf(const char* action) {
  Analytics::MetaPlayerProgressionEvent event;
  event.ProgressionType = "AccountLevel";
  event.Action = action;
  return event;
}

AccountLevelService::RunExperience BackendAccountLevelService::GetRunExperienceFromDistance(int metres) const {
  if (RunExperienceOverride) return {*RunExperienceOverride};
  const float distance = std::floor(Setting("distance_experience_factor") * static_cast<float>(metres));
  const auto* const season = ServiceLocator::Find<BattlePass::BattlePassService>();
  const float more = std::max(1.f, Setting("battle_pass_experience_multiplier"));
  // The cap applies to the plain amount, before the multiplier. With a factor of 0.1 and a cap of
  // 100, 1234 metres give 123 and then 100. The last value tells the premium multiplier even if
  // the player does not have the pass.
  return {ToInt32(std::min(distance, Setting("run_experience_cap"))),
          season && season->HasPremiumBattlePass() ? more : 1, more};
}

Task<> BackendAccountLevelService::IncreaseXp(std::int64_t amount, Amounts paid) {
  const Achievement& record = Record();
  // The last level takes no more than it needs. What is left after several levels goes to the record itself.
  const int last = static_cast<int>(record.SubAchievements.size());
  if (ForecastedPlayerLevel() + 1 >= last) amount = std::min<std::int64_t>(amount, ExperienceToReach(last));
  // With a payment it goes on even for an amount of 0, so that the purse is emptied at the highest
  // level, too.
  if (amount < 1 && paid.empty()) co_return;
  Log("[AccountLevel] Add Account XP " + std::to_string(amount));
  const std::string id = record.Id;  // a copy, because the answer replaces the record
  const Amounts progress = record.CalculateSubAchievementUpdates(amount);
  // The exchange carries progress and payment in one call, so that the experience is not added
  // without being paid for.
  paid.empty() ? co_await Achievements().Update(progress) : co_await Achievements().Exchange(progress, std::move(paid));
  if (amount < 1) co_return;  // at the highest level only the purse was emptied
  Analytics::MetaPlayerProgressionEvent event = ProgressOf("XpEarned");
  event.AchievementId = id;
  event.XpEarned = static_cast<int>(amount);
  // Read after the answer, so it already contains the new experience.
  event.NewValue = ProgressToNextLevel().Has;
  LogProgression(std::move(event));
  OnXpUpdated(static_cast<int>(amount));
}

// The experience goes through the purse, where it is safe even if the game ends now. Waits for the levels, because they
// determine how much experience a run gives.
void BackendAccountLevelService::ApplyRunExperience(int metres, const std::string& request) {
  AddRunExperience(metres, request);
}
Task<> BackendAccountLevelService::AddRunExperience(int metres, std::string request) {
  co_await Until([this] { return !Levels().empty(); });
  const int experience = GetRunTotalExperienceFromDistance(metres);
  if (experience > 0)
    Services().Resolve<NakamaSystem>().ApplySurely(
        {.Currencies = {{"xp", experience}}, .RequestId = std::move(request)});
}

Task<GrantedReward> BackendAccountLevelService::ClaimLevelReward(std::string levelId) {
  GrantedReward reward;
  try {
    reward = co_await Achievements().Claim({levelId});
  } catch (const services::TakenAlready&) {
    throw;
  } catch (const services::BackendError& refused) {
    isRefused_ = refused.IsFinal();
    throw;
  }
  isRefused_ = false;
  // Searched by id only now, because the answer may have replaced the levels and made an earlier
  // reference invalid.
  const auto claimed = std::ranges::find(Levels(), levelId, &SubAchievement::Id);
  FeatureUnlockKey key = FeatureUnlockKey::None;
  if (claimed != Levels().end()) {
    Analytics::MetaPlayerProgressionEvent event = ProgressOf("RewardClaimed");
    event.AchievementId = levelId;
    event.RewardId = claimed->Property("reward_id");
    LogProgression(std::move(event));
    key = GetUnlockedFeature(static_cast<int>(claimed - Levels().begin()) + 1);
  }
  // Listeners are told after isRefused_ and the levels are up to date, so PlayerLevel already
  // counts this claim. The feature follows the level.
  OnLevelUp(PlayerLevel());
  if (key != FeatureUnlockKey::None) OnFeatureUnlocked(key);
  co_return reward;
}

}  // namespace Vantor::AccountLevel
