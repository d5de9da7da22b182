#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/routines/task.h"
#include "framework/boot/scriptable_coroutine.h"
#include "framework/collections/weighted_list.h"
#include "game/names.h"

namespace Vantor {

// The reasons for free revives.
enum class FreeReviveCriteria { Unknown, BattlePassActive, PowerTableAbility };
EnumNames<FreeReviveCriteria> NamesOf(FreeReviveCriteria);

// Goals that the revive popup may show the player as a reason to go on.
enum class ContextualBegGoal {
  Unknown,
  ActivePerkIcons,
  HighScore,
  SingleRunQuests,
  CumulativeQuests,
  AccountXPTilLevel,
  SingleRunAchievements,
  CumulativeAchievements
};
EnumNames<ContextualBegGoal> NamesOf(ContextualBegGoal);

struct CriteriaEntry {
  FreeReviveCriteria criteria = FreeReviveCriteria::Unknown;
  bool enabled = false;

  static void Describe(TypeBuilder<CriteriaEntry>& type);
};

struct PerkReward : WeightedListElement {
  std::string PerkID;

  static void Describe(TypeBuilder<PerkReward>& type);
};

struct ContextualBegEntry {
  ContextualBegGoal goal = ContextualBegGoal::Unknown;
  int priority = 0;  // goals with the lowest priority come first; 0 is only used if no other goal fits
  float percent = 0;  // share of the goal that the player must have reached

  static void Describe(TypeBuilder<ContextualBegEntry>& type);
};

// The content of one live flag. Missing numbers are 0.
struct EndOfRunConfigData {
  std::optional<std::string> SaveMeTitle, EndOfRunTitle;  // keys of texts
  int SaveMeTimerDuration = 0;  // seconds; 0: the offer stays until the player answers
  int FreeRevivesAmount = 0, AdRevivesAmount = 0;  // number of revives in one run
  int AdCoinMultiplier = 0;  // factor for the run's coins after a video; 1 or less: no such offer
  int NumberOfRunsToUnlock = 2;  // number of finished runs before the first offer to get up again
  std::optional<std::vector<CriteriaEntry>> FreeRevivesCriteria;
  std::optional<std::vector<PerkReward>> AdRevivePerkRewards;
  std::optional<std::vector<ContextualBegEntry>> ContextualBegPriority;

  static void Describe(TypeBuilder<EndOfRunConfigData>& type);
};

// Settings of the revive popup and the result of a run. A service. The live flag overrides the authored values.
class EndOfRunConfig final : public DataAsset {
 public:
  static void Describe(TypeBuilder<EndOfRunConfig>& type);
  static bool Exists();
  static EndOfRunConfig& Current();

  // Reads the live flag again. A missing or broken one changes nothing; after null the authored values count.
  Task<> InitAsync();

  const std::string& SaveMeTitle() const { return Pick(&EndOfRunConfigData::SaveMeTitle); }
  const std::string& EndOfRunTitle() const { return Pick(&EndOfRunConfigData::EndOfRunTitle); }
  int SaveMeTimerDuration() const { return Data().SaveMeTimerDuration; }
  int FreeRevivesAmount() const { return Data().FreeRevivesAmount; }
  int AdRevivesAmount() const { return Data().AdRevivesAmount; }
  int AdCoinMultiplier() const { return Data().AdCoinMultiplier; }
  int NumberOfRunsToUnlock() const { return Data().NumberOfRunsToUnlock; }
  const auto& FreeRevivesCriteria() const { return Pick(&EndOfRunConfigData::FreeRevivesCriteria); }
  const auto& AdRevivePerkRewards() const { return Pick(&EndOfRunConfigData::AdRevivePerkRewards); }
  const auto& ContextualBegPriority() const { return Pick(&EndOfRunConfigData::ContextualBegPriority); }
  std::string GetRandomAdRevivePerkReward() const;  // id of a perk, or empty if there is none

  ContextualBegGoal DebugForceContextualBeg = ContextualBegGoal::Unknown;  // for tools: the goal that is always shown

 private:
  const EndOfRunConfigData& Data() const { return fetched_ ? *fetched_ : Defaults_; }
  template <class T>
  const T& Pick(std::optional<T> EndOfRunConfigData::*field) const {
    static const T none{};
    if (const auto& live = Data().*field) return *live;
    const auto& authored = Defaults_.*field;
    return authored ? *authored : none;
  }

  EndOfRunConfigData Defaults_;
  std::optional<EndOfRunConfigData> fetched_;
};

// Registers the EndOfRunConfig and reads its flag.
class LoadConfigBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<LoadConfigBootStep>& type);
  Routine Run() override;

 private:
  Ref<Vantor::EndOfRunConfig> EndOfRunConfig_;
};

}  // namespace Vantor

// The flag may name these in any letter case, or by number. Unknown names are read as Unknown.
template <>
struct engine::Value<Vantor::FreeReviveCriteria> : engine::PlainValue<Vantor::FreeReviveCriteria> {
  static void Read(Vantor::FreeReviveCriteria& to, const DataNode& data, const Reader& reader);
  static void Write(Vantor::FreeReviveCriteria from, DataWriter& data) { data.SetText(NameOfEnum(from)); }
};
template <>
struct engine::Value<Vantor::ContextualBegGoal> : engine::PlainValue<Vantor::ContextualBegGoal> {
  static void Read(Vantor::ContextualBegGoal& to, const DataNode& data, const Reader& reader);
  static void Write(Vantor::ContextualBegGoal from, DataWriter& data) { data.SetText(NameOfEnum(from)); }
};
