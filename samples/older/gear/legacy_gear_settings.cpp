/*
 * Checks whether the signed-in player can pay for older gear, and carries out the payment. A
 * level's price comes from the gear's config, is turned into amounts by currency, and goes to the
 * wallet, which either reports what is missing or pays. Fusing and equipping are passed on to the
 * backpack. Without a player the two checks return false, so they should come before a payment.
 */
#include "samples/older/gear/legacy_gear_settings.h"

#include "game/account/player/vnt_player_data.h"
#include "game/pets/shots/projectile_table_scriptable.h"
#include "samples/older/gear/backpack.h"
#include "samples/older/gear/gear_table.h"

namespace Vantor::GearSystem {

void LegacyGearSettings::FusionCost::Describe(TypeBuilder<FusionCost>& type) {
  type.Field("Rarity", &FusionCost::Rarity).Field("Cost", &FusionCost::Cost);
}

void LegacyGearSettings::DismantleRewards::Describe(TypeBuilder<DismantleRewards>& type) {
  type.Field("Rarity", &DismantleRewards::Rarity).Field("Rewards", &DismantleRewards::Rewards);
}

void LegacyGearSettings::Describe(TypeBuilder<LegacyGearSettings>& type) {
  type.Field("Rarities", &LegacyGearSettings::Rarities_)
      .Field("GearTable", &LegacyGearSettings::GearTable_)
      .Field("ProjectileTable", &LegacyGearSettings::ProjectileTable_)
      .Field("TypeIcons", &LegacyGearSettings::TypeIcons_)
      .Field("RequiredLevel", &LegacyGearSettings::RequiredLevel_)
      .Field("FusionCostList", &LegacyGearSettings::FusionCostList_)
      .Field("DismantleRewardsList", &LegacyGearSettings::DismantleRewardsList_);
}

// Both tables get the same three limits, so the levels of gear and projectiles stay in step.
void LegacyGearSettings::UpdateMaxLevel() const {
  const int common = Rarities_->MaxLevelForCommon(), rare = Rarities_->MaxLevelForRare(),
            epic = Rarities_->MaxLevelForEpic();
  GearTable_.LoadNow()->UpdateAllLevelAmount(common, rare, epic);
  ProjectileTable_.LoadNow()->UpdateAllLevelAmount(common, rare, epic);
}

// Null if no player is signed in.
static VNTWallet* Purse() {
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  return player ? &player->Wallet() : nullptr;
}

// Coins, and scrolls for the gear's type.
static Amounts PriceOf(const Gear& gear, int coins, int scrolls) {
  return {{"coins", coins}, {VNTWallet::GetStringNameByGearType(gear.GearType), scrolls}};
}

// Having exactly the price is enough. Without a player even a price of 0 gives false.
bool LegacyGearSettings::CanAcquireGear(int price) const { return Purse() && Purse()->Coins() >= price; }

bool LegacyGearSettings::CanLevelUpGear(const Gear& gear, const LegacyGearConfig& config) const {
  // With a limit of 10, a piece at level 10 stops here, and one at level 9 goes on to the price of
  // level 10. A rarity with a limit of 0 can't pass from level 0 up.
  if (!Purse() || gear.Level >= config.GetMaxLevelNumber(gear.Rarity)) return false;
  const LevelPrice price = config.GetUpgradePrice(gear.Rarity, gear.Level + 1);
  return Purse()->MissingFor(PriceOf(gear, price.Price, price.Scrolls)).empty();
}

// Gear and config are taken by value because the routine outlives the call while it waits for the
// payment. The caller's gear doesn't change; the new level is in the returned copy.
Task<Gear> LegacyGearSettings::LevelUpGear(Gear gear, LegacyGearConfig config) const {
  if (!CanLevelUpGear(gear, config)) co_return gear;
  const LevelPrice price = config.GetUpgradePrice(gear.Rarity, gear.Level + 1);
  if (co_await LevelUpGear(gear, 1, price.Price, price.Scrolls)) ++gear.Level;
  co_return gear;
}

// Needs a signed-in player, since the wallet is used without a check.
Task<bool> LegacyGearSettings::LevelUpGear(Gear gear, int amount, int neededCoins, int neededScrolls) {
  Change change;
  for (const auto& [currency, price] : PriceOf(gear, neededCoins, neededScrolls))
    if (price > 0) change.Currencies.emplace_back(currency, -price);
  // The new level travels in the same change as the payment: level 4 and an amount of 1 send level
  // 5. For local gear only the currencies change.
  if (!gear.IsLocal()) change.Updates = {{gear.InstanceId, {.Numbers = {{"level", gear.Level + amount}}}}};
  co_return bool(co_await Purse()->Pay(std::move(change)));
}

// The first piece is the one that is kept. An empty selection throws std::out_of_range right at
// the call, as this is no coroutine; a single piece passes an empty list of others.
Task<bool> LegacyGearSettings::FuseGear(const Backpack& backpack, int fusionCost, std::vector<Gear> gearsSelected) {
  return backpack.MakeSingleMerge(gearsSelected.at(0), {gearsSelected.begin() + 1, gearsSelected.end()}, fusionCost);
}
Task<bool> LegacyGearSettings::MultiFuseGear(const Backpack& backpack, int autoFusionCost,
                                             std::vector<std::vector<Gear>> groups) {
  return backpack.MakeMultiMerge(std::move(groups), autoFusionCost);
}
Task<> LegacyGearSettings::EquipGear(const Backpack& backpack, Gear gear) { return backpack.EquipItem(gear); }
Task<> LegacyGearSettings::Unequipitem(const Backpack& backpack, Gear gear) { return backpack.UnequipItem(gear); }
Task<> LegacyGearSettings::ChangeGear(const Backpack& backpack, Gear gearToEquip, Gear gearToUnequip) {
  return backpack.ChangeItem(gearToEquip, gearToUnequip);
}

}  // namespace Vantor::GearSystem
