#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::Criteria {

// What quests and statistics count. Their numbers are stored: a new one comes last. It needs its name in NamesOf, and
// if it happens in a run its place in IsRunCriteria and the event in CriteriaSystem::ListenToRun.
enum class CriteriaTrigger {
  None,
  Unknown,
  CollectCoins,
  GainScore,
  RunDistance,
  SpendAirtime,
  ChoosePerk,
  KillEnemies,
  Jump,
  Slide,
  Revive,
  DestroyObstacles,
  RunCompleted,
  ElevationGained,
  ElevationLost,
  ElevationReached,
  ElevationDived,
  CollectPowerUp,
  UnlockRunner,
  UnlockPet,
  UnlockPerk,
  RankReached,
  SlideUnderObstacle,
  CompleteQuest,
  EquipPet,
  UpgradeRunner,
  JumpPadUsed,
  UnlockBattlePass,
  DailyLoginStreak,
  FindEgg,
  HeartsGained,
  HeartsLost,
  JunctionsTaken,
  PetEnemyKill,
  InterstitialWatched,
  RewardedVideoWatched,
  InterstitialWatchAttempt,
  RewardedVideoWatchAttempt,
  AccountLeveledUp,
  PetMerged,
  EggHatched,
  CollectedFreeBundle,
  QuestClaimed,
  GearOwned,
  TotalGearUpgrades,
  LTValueInUSD,
  IAPTotalSpendUSD,
  LifetimePurchases,
  LastPurchaseDate,
  TotalCoinsSpent,
  TotalGemsSpent
};
EnumNames<CriteriaTrigger> NamesOf(CriteriaTrigger);
bool IsValid(CriteriaTrigger trigger);  // something is counted
bool IsRunCriteria(CriteriaTrigger trigger);  // it happens in a run
bool IsStaticCriteria(CriteriaTrigger trigger);  // it happens to the account

// Counts only with this runner, this pet, or for this perk.
enum class CriteriaFilter { None, Unknown, UsingCharacter, UsingPet, UsingPerk };
EnumNames<CriteriaFilter> NamesOf(CriteriaFilter);

// Counts only while the run is so.
enum class CriteriaModifier {
  Unknown,
  OneHeart,  // without a revive
  NoCoins,
  NoPerks,
  NoPowerups,
  UsingCharacter,  // these two say nothing: the filter does
  UsingPet
};
EnumNames<CriteriaModifier> NamesOf(CriteriaModifier);

// What a quest or a statistic counts. As JSON: {"criteria": "Criteria_Jump", "modifiers": ["NoCoins"], "filter":
// "UsingCharacter", "filter_id": "character_veyla", "single_run": true}. Words that nobody knows become Unknown.
struct Criterion {
  CriteriaTrigger Criteria = CriteriaTrigger::None;
  std::vector<CriteriaModifier> Modifiers;  // all of them must hold
  CriteriaFilter Filter = CriteriaFilter::None;
  std::optional<std::string> FilterId;  // none: any
  bool SingleRun = false;  // the best of one run, not all together

  static void Describe(TypeBuilder<Criterion>& type);
  bool CanBeCounted() const;  // nothing of it is Unknown

  // As the backend's achievements have it: all of it text, the modifiers between commas.
  static Criterion FromProperties(const std::vector<std::pair<std::string, std::string>>& properties);
};

// How such a word is read from JSON: in any letter case, or by its number. One that nobody knows is Unknown.
template <class E>
struct Word : engine::PlainValue<E> {
  static void Read(E& to, const DataNode& data, const Reader& reader);
  static void Write(E from, DataWriter& data) { data.SetText(NameOfEnum(from)); }
};

}  // namespace Vantor::Criteria

template <>
struct engine::Value<Vantor::Criteria::CriteriaTrigger> : Vantor::Criteria::Word<Vantor::Criteria::CriteriaTrigger> {};
template <>
struct engine::Value<Vantor::Criteria::CriteriaFilter> : Vantor::Criteria::Word<Vantor::Criteria::CriteriaFilter> {};
template <>
struct engine::Value<Vantor::Criteria::CriteriaModifier> : Vantor::Criteria::Word<Vantor::Criteria::CriteriaModifier> {
};
