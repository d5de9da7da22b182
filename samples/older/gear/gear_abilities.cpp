/*
 * Switches the powers of older gear on and off for the current run, and maintains the list of
 * rarities that holds them. ApplyEffects and RemoveEffects share ForEachPower, which finds the
 * rarity's entry, filters its effects and passes each matching power to a callback.
 * InitRarityUpgrades and UpdateRarityUpgrades rebuild the list that this lookup searches.
 */
#include "samples/older/gear/gear_abilities.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/values/keywords_equation.h"
#include "game/powers/active_powers.h"
#include "game/powers/powers_table.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::GearSystem {

void GearAbilities::GearEffect::Describe(TypeBuilder<GearEffect>& type) {
  type.Field("PowerID", &GearEffect::PowerID).Field("IsActivePower", &GearEffect::IsActivePower);
}
void GearAbilities::RarityUpgrades::Describe(TypeBuilder<RarityUpgrades>& type) {
  type.Field("GearRarity", &RarityUpgrades::GearRarity)
      .Field("MaxLevel", &RarityUpgrades::MaxLevel)
      .Field("GearEffects", &RarityUpgrades::GearEffects);
}
void GearAbilities::Describe(TypeBuilder<GearAbilities>& type) {
  type.Field("RarityUpgradesList", &GearAbilities::RarityUpgradesList).Field("MaxLevel", &GearAbilities::MaxLevel);
}

// Returns the first match as a pointer into RarityUpgradesList, so it's valid only until that list
// changes.
const GearAbilities::RarityUpgrades* GearAbilities::GetRarityUpgradeByRarity(GearRarities rarity) const {
  const auto found = std::ranges::find(RarityUpgradesList, rarity, &RarityUpgrades::GearRarity);
  return found == RarityUpgradesList.end() ? nullptr : &*found;
}

template <class Do>
void GearAbilities::ForEachPower(std::string_view caller, GearRarities rarity, std::optional<bool> isActive,
                                 Do todo) const {
  ActivePowers* const powers = IRunnerGameLifetime::ActivePowers();
  // Without active powers there is nothing to act on, so this ends silently. A missing rarity
  // entry is logged instead.
  if (!powers) return;
  const RarityUpgrades* const upgrades = GetRarityUpgradeByRarity(rarity);
  if (!upgrades) return LogError(Format("GearAbilities.{0}: rarityUpgrade search finished in null", caller));
  for (const GearEffect& effect : upgrades->GearEffects) {
    const PowersTableEntry* const row = PowersTable::Find(effect.PowerID);
    // An empty isActive falls back to the effect's own flag, which equals itself, so both kinds
    // pass. With isActive true, an effect whose flag is false is skipped. Effects without a row in
    // the powers table are skipped too.
    if (row && isActive.value_or(effect.IsActivePower) == effect.IsActivePower) todo(*powers, *row);
  }
}

void GearAbilities::ApplyEffects(GearRarities rarity, int level, std::optional<bool> isActive) const {
  ForEachPower("ApplyEffects", rarity, isActive, [=](ActivePowers& powers, const PowersTableEntry& row) {
    powers.ActivatePower(Power::CreateFrom(row), KeywordMapping::CreateMapping("gearlevel", static_cast<float>(level)));
  });
}
// Deactivates by the row's ID, so no level is needed. The rarity must be the one that was applied,
// because it decides which effects are looked up.
void GearAbilities::RemoveEffects(GearRarities rarity, std::optional<bool> isActive) const {
  ForEachPower("RemoveEfects", rarity, isActive,
               [](ActivePowers& powers, const PowersTableEntry& row) { powers.DeactivatePower(row.ID, false); });
}

void GearAbilities::InitRarityUpgrades(int maxLevel, GearSettings::CurrentGearRarities set) {
  MaxLevel = maxLevel;
  RarityUpgradesList.clear();
  for (const auto& [name, rarity] : NamesOf(GearRarities())) {
    // The set is a bit mask: a rarity gets an entry when its own bit is also present in the set.
    if (int(set) & int(GearSettings::RarityToCustomTariry(rarity)))
      RarityUpgradesList.push_back({rarity, maxLevel, {}});
  }
}

// Rarities that are no longer in use lose their entry together with its effects. Existing entries
// also keep their MaxLevel; only new ones take the level from the settings.
void GearAbilities::UpdateRarityUpgrades(const GearSettings& settings) {
  // Collected in a separate list because present points into the old one, which must stay intact
  // until the loop ends.
  std::vector<RarityUpgrades> wanted;
  for (const auto& [name, rarity] : NamesOf(GearRarities())) {
    if (!settings.IsInUse(rarity)) continue;
    const RarityUpgrades* const present = GetRarityUpgradeByRarity(rarity);
    wanted.push_back(present ? *present : RarityUpgrades{rarity, settings.MaxLevelForCommon(), {}});
  }
  RarityUpgradesList = std::move(wanted);
}

}  // namespace Vantor::GearSystem
