#include "samples/older/gear/legacy_gear_settings.h"

#include "game/account/player/vnt_player_data.h"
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
      .Field("TypeIcons", &LegacyGearSettings::TypeIcons_)
      .Field("RequiredLevel", &LegacyGearSettings::RequiredLevel_)
      .Field("FusionCostList", &LegacyGearSettings::FusionCostList_)
      .Field("DismantleRewardsList", &LegacyGearSettings::DismantleRewardsList_);
}

int LegacyGearSettings::GetMaxLevelNumber(GearRarities rarity) const {
  switch (rarity) {
    case GearRarities::Common: return Rarities().MaxLevelForCommon();
    case GearRarities::Rare: return Rarities().MaxLevelForRare();
    case GearRarities::Epic: return Rarities().MaxLevelForEpic();
    default: return 0;
  }
}

// Null if no player is signed in.
static VNTWallet* Purse() {
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  return player ? &player->Wallet() : nullptr;
}

// Coins, and scrolls for the gear's type.
static Amounts PriceOfNextLevel(const Gear& gear, const LegacyGearConfig& config) {
  const LevelPrice price = config.GetUpgradePrice(gear.Rarity, gear.Level + 1);
  return {{"coins", price.Price}, {VNTWallet::GetStringNameByGearType(config.GearType), price.Scrolls}};
}

bool LegacyGearSettings::CanAcquireGear(int price) const { return Purse() && Purse()->Coins() >= price; }

bool LegacyGearSettings::CanLevelUpGear(const Gear& gear, const LegacyGearConfig& config) const {
  return Purse() && gear.Level < GetMaxLevelNumber(gear.Rarity) &&
         Purse()->MissingFor(PriceOfNextLevel(gear, config)).empty();
}

Task<Gear> LegacyGearSettings::LevelUpGear(Gear gear, LegacyGearConfig config) const {
  if (!CanLevelUpGear(gear, config)) co_return gear;
  Change change;
  for (const auto& [currency, amount] : PriceOfNextLevel(gear, config))
    if (amount > 0) change.Currencies.emplace_back(currency, -amount);
  if (!gear.IsLocal()) change.Updates = {{gear.InstanceId, {.Numbers = {{"level", gear.Level + 1}}}}};
  if (co_await Purse()->Pay(std::move(change))) ++gear.Level;
  co_return gear;
}

}  // namespace Vantor::GearSystem
