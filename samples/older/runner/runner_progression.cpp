/*
 * Fills in the runner progression types: their field descriptions, display texts, lookups by level
 * and resets. The upgrade table and the cost settings share one helper that derives the next free
 * level from the rows they hold, so neither stores a counter. The resets differ in reach: the
 * table locks its upgrades again, while the runner zeroes its increases without raising events.
 */
#include "samples/older/runner/runner_progression.h"

#include <algorithm>

namespace Vantor::Characters {

// A new stat needs a row here as well as an enumerator. The table is static, so it outlives the
// call.
EnumNames<RunnerStats> NamesOf(RunnerStats) {
  using enum RunnerStats;
  static constexpr std::pair<std::string_view, RunnerStats> names[] = {{"MaxHearts", MaxHearts},
                                                                       {"AttackStrength", AttackStrength},
                                                                       {"Coins", Coins},
                                                                       {"Score", Score},
                                                                       {"HealthRecovery", HealthRecovery},
                                                                       {"PoisonSpeedReduction", PoisonSpeedReduction},
                                                                       {"SpecialSkill", SpecialSkill}};
  return names;
}

void UpgradeTypeInfo::Describe(TypeBuilder<UpgradeTypeInfo>& type) {
  type.Field("UpgradeType", &UpgradeTypeInfo::UpgradeType)
      .Field("DefaultName", &UpgradeTypeInfo::DefaultName)
      .Field("DefaultDescription", &UpgradeTypeInfo::DefaultDescription)
      .Field("DefaultIcon", &UpgradeTypeInfo::DefaultIcon);
}
std::string UpgradeTypeInfo::GetName() const {
  // The stat's own name stands in for an empty DefaultName, so an entry for Coins without a name
  // is called "Coins".
  return DefaultName.empty() ? std::string(NameOfEnum(UpgradeType)) : DefaultName;
}
std::string UpgradeTypeInfo::GetDescription() const {
  return DefaultDescription.empty() ? "DEFAULT DESCRIPTION" : DefaultDescription;
}

void RunnerUpgrade::Describe(TypeBuilder<RunnerUpgrade>& type) {
  type.Field("Level", &RunnerUpgrade::Level)
      .Field("IsLocked", &RunnerUpgrade::IsLocked)
      .Field("Stat", &RunnerUpgrade::Stat)
      .Field("Value", &RunnerUpgrade::Value)
      .Field("Talent", &RunnerUpgrade::Talent);
}

std::string RunnerUpgrade::GetDisplayName() const {
  // A special skill of level 3 reads "Level: 3   :   SpecialSkill"; other stats show the level
  // alone.
  return Format("Level: {0}", Level) + (Stat == RunnerStats::SpecialSkill ? "   :   SpecialSkill" : "");
}

// The level after the highest one.
template <class Row>
static int NextLevel(const std::vector<Row>& rows) {
  // Starting at 0 makes the first level 1 when there are no rows. The rows may be in any order and
  // gaps stay unfilled: levels 1, 4 and 2 give 5.
  int highest = 0;
  for (const Row& row : rows) highest = std::max(highest, row.Level);
  return highest + 1;
}

void RunnerUpgradesTable::Describe(TypeBuilder<RunnerUpgradesTable>& type) {
  type.Field("RunnerUpgrades", &RunnerUpgradesTable::RunnerUpgrades);
}
int RunnerUpgradesTable::GetNextLevel() const { return NextLevel(RunnerUpgrades); }
void RunnerUpgradesTable::CleartData() {
  // Levels, stats, values and talents stay as they are, so the table can be unlocked afresh.
  for (RunnerUpgrade& upgrade : RunnerUpgrades) upgrade.IsLocked = true;
}

void RunnerUpgradesSettings::LevelCost::Describe(TypeBuilder<LevelCost>& type) {
  type.Field("Level", &LevelCost::Level).Field("Cost", &LevelCost::Cost).Field("Scrolls", &LevelCost::Scrolls);
}
void RunnerUpgradesSettings::Describe(TypeBuilder<RunnerUpgradesSettings>& type) {
  type.Field("PlayerData", &RunnerUpgradesSettings::PlayerData)
      .Field("UpgradesCosts", &RunnerUpgradesSettings::UpgradesCosts);
}
int RunnerUpgradesSettings::GetNextId() const { return NextLevel(UpgradesCosts); }
const RunnerUpgradesSettings::LevelCost* RunnerUpgradesSettings::GetUpgradeCost(int level) const {
  // Searches by the Level of the rows, not by position, so the rows need no order. If two rows
  // share a level, the first one wins. The result points into UpgradesCosts and must not be kept
  // across a change to that vector, such as CreateNewLevelUpgrade.
  const auto found = std::ranges::find(UpgradesCosts, level, &LevelCost::Level);
  return found == UpgradesCosts.end() ? nullptr : &*found;
}

void RunnerData::Describe(TypeBuilder<RunnerData>& type) {
  type.Field("RunnerName", &RunnerData::RunnerName)
      .Field("Experience", &RunnerData::Experience)
      .Field("Level", &RunnerData::Level)
      .Field("IsUnlocked", &RunnerData::IsUnlocked)
      .Field("UpgradesTable", &RunnerData::UpgradesTable)
      .Field("MaxHeartsIncrease", &RunnerData::MaxHeartsIncrease)
      .Field("DamageIncrease", &RunnerData::DamageIncrease)
      .Field("HealingIncrease", &RunnerData::HealingIncrease)
      .Field("CoinsIncreasePercentage", &RunnerData::CoinsIncreasePercentage)
      .Field("ScoreIncreasePercentage", &RunnerData::ScoreIncreasePercentage)
      .Field("PoisonSpeedReduction", &RunnerData::PoisonSpeedReduction);
}

std::string RunnerData::GetDisplayUpgrades() const {
  // A runner may have no table; the text then ends in "NULL" instead of following an empty
  // reference.
  return "UPGRADES TABLE:   " + (UpgradesTable ? UpgradesTable->Name() : "NULL");
}

void RunnerData::CleartData() {
  // The list holds pointers so that the loop changes the members themselves and not copies. Name,
  // experience, level, unlocking and the table are left alone. A new increase must be added here
  // to be reset with the others.
  for (Watched<int>* const increase : {&MaxHeartsIncrease, &DamageIncrease, &HealingIncrease, &CoinsIncreasePercentage,
                                       &ScoreIncreasePercentage, &PoisonSpeedReduction})
    increase->SetSilently(0);
}

}  // namespace Vantor::Characters
