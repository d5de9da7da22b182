/*
 * Declares the data of the older runner progression: a runner with its increases, a table of
 * upgrades and the costs of levels. The runner's values sit in a wrapper that raises an event on a
 * normal change, and can also be set or loaded without one. A runner refers to its upgrade table,
 * whereas costs are looked up by level in a separate asset. The specialization at the end lets the
 * wrapper be read, copied and written as the bare value.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/text/format.h"
#include "engine/ui/sprite.h"
#include "game/account/player/vnt_player_data.h"
#include "game/talents/talent_tree_table.h"

// How runners once grew: by upgrades of single stats, paid with coins and scrolls. Today's runners have levels, see
// CharacterInstance.
namespace Vantor::Characters {

// A value of RunnerData. It is authored like a plain T.
template <class T>
class Watched {
 public:
  const T& Get() const { return value_; }
  // Stores the value before raising Changed, so a listener that calls Get sees the new one. There
  // is no comparison with the old value: setting 5 over 5 raises the event too.
  void Set(T value) {
    value_ = std::move(value);
    Changed(value_);
  }
  // For resets and the like: whoever shows the value must fetch it again with Get, as no event
  // comes.
  void SetSilently(T value) { value_ = std::move(value); }
  Event<const T&> Changed;

 private:
  // Loading, copying and writing work on value_ directly, which needs this access.
  friend struct engine::Value<Watched>;
  T value_{};
};

enum class RunnerStats { MaxHearts, AttackStrength, Coins, Score, HealthRecovery, PoisonSpeedReduction, SpecialSkill };
EnumNames<RunnerStats> NamesOf(RunnerStats);

// Texts and icon of a stat.
struct UpgradeTypeInfo {
  RunnerStats UpgradeType = RunnerStats::MaxHearts;
  std::string DefaultName, DefaultDescription;
  Ref<Sprite> DefaultIcon;

  static void Describe(TypeBuilder<UpgradeTypeInfo>& type);
  std::string GetName() const;  // by default the name of the stat
  std::string GetDescription() const;
  // Unlike GetName, this ignores DefaultName and gives the stat's name.
  std::string GetDisplayName() const { return std::string(NameOfEnum(UpgradeType)); }
};

struct RunnerUpgrade {
  int Level = 0;
  bool IsLocked = true;
  RunnerStats Stat = RunnerStats::MaxHearts;
  int Value = 0;  // added to the stat
  TalentUpgrades::TalentUpgrade Talent;

  static void Describe(TypeBuilder<RunnerUpgrade>& type);
  std::string GetDisplayName() const;  // such as "Level: 3"
};

class RunnerUpgradesTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<RunnerUpgradesTable>& type);
  int GetNextLevel() const;  // the level after the highest one
  // The level is worked out before the row is added. The other fields take their defaults, so a
  // new upgrade is locked and adds 0 to MaxHearts until it is edited. With levels 1 to 3 present,
  // the new row gets level 4.
  void CreateNewUpgrade() { RunnerUpgrades.push_back({.Level = GetNextLevel()}); }
  void ButttonFunction() { CleartData(); }
  void CleartData();  // locks all upgrades

  std::vector<RunnerUpgrade> RunnerUpgrades;
};

class RunnerUpgradesSettings final : public DataAsset {
 public:
  // The price of one level. A row made by CreateNewLevelUpgrade starts with these defaults, 100
  // coins and 1 scroll.
  struct LevelCost {
    int Level = 0;
    int Cost = 100;  // coins
    int Scrolls = 1;

    static void Describe(TypeBuilder<LevelCost>& type);
  };
  static void Describe(TypeBuilder<RunnerUpgradesSettings>& type);
  const LevelCost* GetUpgradeCost(int level) const;  // null if missing
  // Takes the level of the last row, not the highest, so the rows must be kept in ascending order.
  // CreateNewLevelUpgrade keeps that order, because it appends a level above all present ones. No
  // rows give 0.
  int GetMaxLevel() const { return UpgradesCosts.empty() ? 0 : UpgradesCosts.back().Level; }
  int GetNextId() const;  // the level after the highest one
  void CreateNewLevelUpgrade() { UpgradesCosts.push_back({.Level = GetNextId()}); }

  Ref<VNTPlayerData> PlayerData;
  std::vector<LevelCost> UpgradesCosts;
};

// The values of one runner. Code that shows a value can listen to its Changed event, while the
// labels below read the current value at each call.
class RunnerData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<RunnerData>& type);

  // Each value with its name, for tools.
  std::string NameLabel() const { return "NAME:   " + RunnerName.Get(); }
  std::string ExperienceLabel() const { return Format("XP:   {0}", Experience.Get()); }
  std::string LevelLabel() const { return Format("LEVEL:   {0}", Level.Get()); }
  std::string IsUnlockedLabel() const { return Format("UNLOCKED:   {0}", IsUnlocked.Get()); }
  std::string GetDisplayUpgrades() const;
  std::string MaxHeartsIncreaseLabel() const { return Format("MAX HEARTS INCREASE:   {0}", MaxHeartsIncrease.Get()); }
  std::string DamageIncreaseLabel() const { return Format("DAMAGE INCREASE:   {0}", DamageIncrease.Get()); }
  std::string CoinsIncreasePercentageLabel() const {
    // Percentages are whole numbers: 15 is shown as "COINS INCREASE:   15 %", with no scaling.
    return Format("COINS INCREASE:   {0} %", CoinsIncreasePercentage.Get());
  }
  std::string ScoreIncreasePercentageLabel() const {
    return Format("SCORE INCREASE:   {0} %", ScoreIncreasePercentage.Get());
  }
  std::string HealingIncreaseLabel() const { return Format("HEALING INCREASE:   {0}", HealingIncrease.Get()); }
  std::string PoisonSpeedReductionLabel() const {
    return Format("POISON SPEED REDUCTION:   {0} %", PoisonSpeedReduction.Get());
  }

  void ButttonFunction() { CleartData(); }
  void CleartData();  // removes all increases, without telling listeners

  Watched<std::string> RunnerName;
  Watched<int> Experience, Level;
  Watched<bool> IsUnlocked;
  // May be empty, which GetDisplayUpgrades allows for.
  Ref<RunnerUpgradesTable> UpgradesTable;
  Watched<int> MaxHeartsIncrease, DamageIncrease, HealingIncrease;
  Watched<int> CoinsIncreasePercentage, ScoreIncreasePercentage, PoisonSpeedReduction;  // percent
};

}  // namespace Vantor::Characters

// Passes the work on to the handling of T, so data holds a plain T with no trace of the wrapper.
// Changed is not raised by reading or copying, and the target's listeners are neither replaced nor
// joined by those of the source.
template <class T>
struct engine::Value<Vantor::Characters::Watched<T>> {
  using Watched = Vantor::Characters::Watched<T>;
  static void Read(Watched& to, const DataNode& data, const Reader& reader) { Value<T>::Read(to.value_, data, reader); }
  static void Copy(Watched& to, const Watched& from, const Copier& copier) {
    Value<T>::Copy(to.value_, from.value_, copier);
  }
  static void Write(const Watched& from, DataWriter& data) { Value<T>::Write(from.value_, data); }
};
