#pragma once
#include <memory>
#include <vector>

#include "engine/data/asset_link.h"
#include "engine/routines/task.h"
#include "engine/ui/sprite.h"
#include "framework/objects/singleton.h"
#include "game/gear/gear_settings.h"
#include "samples/older/gear/gear.h"
#include "samples/older/gear/reward.h"

namespace Vantor::Pets {
class ProjectileTableScriptable;
}

namespace Vantor::GearSystem {

class Backpack;
class GearTable;
struct LegacyGearConfig;

class GearMetadata final : public Singleton<GearMetadata> {};  // holds nothing yet

// Highest levels, prices and rewards of older gear.
class LegacyGearSettings final : public DataAsset {
 public:
  struct FusionCost {
    GearRarities Rarity = GearRarities::Common;
    int Cost = 0;  // coins

    static void Describe(TypeBuilder<FusionCost>& type);
  };
  struct DismantleRewards {  // rewards for dismantling a piece
    GearRarities Rarity = GearRarities::Common;
    std::vector<std::unique_ptr<RewardsSystem::Reward>> Rewards;

    static void Describe(TypeBuilder<DismantleRewards>& type);
  };
  static void Describe(TypeBuilder<LegacyGearSettings>& type);

  const Ref<GearSettings>& Rarities() const { return Rarities_; }  // the same rarities as for today's gear
  Ref<Sprite> GetTypeIcon(GearTypes type) const {  // null if the type has none
    const auto index = static_cast<std::size_t>(type);
    return index < TypeIcons_.size() ? TypeIcons_[index] : nullptr;
  }
  int RequiredLevel() const { return RequiredLevel_; }  // from this level on, gear that can be levelled up is announced
  const std::vector<FusionCost>& FusionCostList() const { return FusionCostList_; }
  const std::vector<DismantleRewards>& DismantleRewardsList() const { return DismantleRewardsList_; }

  void UpdateMaxLevel() const;  // for editors: call after the highest levels of the rarities have changed

  bool CanAcquireGear(int price) const;
  // Whether there is a next level, and the player can pay for it.
  bool CanLevelUpGear(const Gear& gear, const LegacyGearConfig& config) const;
  // Pays for the next level and returns the gear with its new level, or unchanged if the player can't pay. Throws if
  // the backend refuses the change.
  Task<Gear> LevelUpGear(Gear gear, LegacyGearConfig config) const;
  // The same by several levels for that price. Returns whether the player could pay.
  static Task<bool> LevelUpGear(Gear gear, int amount, int neededCoins, int neededScrolls);
  // Raise the first piece's rarity and use up the others. Return whether there was anything to merge, and it was paid.
  static Task<bool> FuseGear(const Backpack& backpack, int fusionCost, std::vector<Gear> gearsSelected);
  static Task<bool> MultiFuseGear(const Backpack& backpack, int autoFusionCost, std::vector<std::vector<Gear>> groups);
  static Task<> EquipGear(const Backpack& backpack, Gear gear);
  static Task<> Unequipitem(const Backpack& backpack, Gear gear);
  static Task<> ChangeGear(const Backpack& backpack, Gear gearToEquip, Gear gearToUnequip);

 private:
  Ref<GearSettings> Rarities_;
  AssetLink<GearTable> GearTable_;
  AssetLink<Pets::ProjectileTableScriptable> ProjectileTable_;
  std::vector<Ref<Sprite>> TypeIcons_;  // indexed by GearTypes
  int RequiredLevel_ = 0;
  std::vector<FusionCost> FusionCostList_;
  std::vector<DismantleRewards> DismantleRewardsList_;
};

}  // namespace Vantor::GearSystem
