#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::Criteria {

// What quests and statistics can count. The numbers are stored, so add new entries at the end. A new entry needs its
// name in NamesOf, and its event in criteria_system.cpp: in RunEvents if it happens in a run, else in the constructor.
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
bool IsValid(CriteriaTrigger trigger);  // false for None and Unknown

// Restricts a criterion to runs with a certain runner or pet, or ChoosePerk to a certain perk.
enum class CriteriaFilter { None, Unknown, UsingCharacter, UsingPet, UsingPerk };
EnumNames<CriteriaFilter> NamesOf(CriteriaFilter);

// Conditions on the run. Events count only while the run meets them. A new one also needs its name in criteria.cpp, the
// event after which a run no longer meets it in criteria_system.cpp, and its words in quest_properties.cpp and
// texts/quests.json.
enum class CriteriaModifier {
  Unknown,
  OneHeart,  // the runner was not revived yet
  NoCoins,
  NoPerks,
  NoPowerups,
  UsingCharacter,  // these two have no effect; the filter restricts the runner and the pet
  UsingPet
};
EnumNames<CriteriaModifier> NamesOf(CriteriaModifier);

// What a quest or a statistic counts. As JSON: {"criteria": "Criteria_Jump", "modifiers": ["NoCoins"], "filter":
// "UsingCharacter", "filter_id": "character_veyla", "single_run": true}. Unknown names become Unknown.
struct Criterion {
  CriteriaTrigger Criteria = CriteriaTrigger::None;
  std::vector<CriteriaModifier> Modifiers;  // all must hold
  CriteriaFilter Filter = CriteriaFilter::None;
  std::optional<std::string> FilterId;  // empty: any runner, pet or perk
  bool SingleRun = false;  // true: the best value of one run; false: the sum of all runs

  static void Describe(TypeBuilder<Criterion>& type);
  bool CanBeCounted() const;  // false if any part is Unknown

  // Reads the properties of a backend achievement: all values are text, modifiers are separated by commas.
  static Criterion FromProperties(const std::vector<std::pair<std::string, std::string>>& properties);
};

// Reads enums from JSON, as names in any letter case or as numbers. Unknown names become Unknown. In written JSON a
// trigger has its prefix ("Criteria_Jump"), and a filter is a number.
template <class E>
struct Word : engine::PlainValue<E> {
  static void Read(E& to, const DataNode& data, const Reader& reader);
  static void Write(E from, DataWriter& data);
};

}  // namespace Vantor::Criteria

template <>
struct engine::Value<Vantor::Criteria::CriteriaTrigger> : Vantor::Criteria::Word<Vantor::Criteria::CriteriaTrigger> {};
template <>
struct engine::Value<Vantor::Criteria::CriteriaFilter> : Vantor::Criteria::Word<Vantor::Criteria::CriteriaFilter> {};
template <>
struct engine::Value<Vantor::Criteria::CriteriaModifier> : Vantor::Criteria::Word<Vantor::Criteria::CriteriaModifier> {
};
// Anything but a list counts as an empty one.
template <>
struct engine::Value<std::vector<Vantor::Criteria::CriteriaModifier>>
    : engine::ListValue<std::vector<Vantor::Criteria::CriteriaModifier>> {
  static void Read(std::vector<Vantor::Criteria::CriteriaModifier>& to, const DataNode& data, const Reader& reader);
};
