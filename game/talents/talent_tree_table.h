#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor::TalentUpgrades {

// What a talent improves.
enum class TalentUpdateType {
  Attack_Attack,
  Attack_SuperiorAttack,
  Reward_CoinHunter,
  Reward_SuperiorCoinHunter,
  Reward_HeroPowerUp,
  Reward_ChestHunter,
  Agility_EnhanceArmorHit,
  Agility_EnhanceArmorRange,
  Agility_Nimble,
  Pets_Danger,
  Pets_SuperiorDanger,
  Pets_PetMastery,
  Pets_Superior,
  Health_Strength,
  Health_Recover,
  Score_Multiplier,
  Score_SuperiorMultiplier
};
EnumNames<TalentUpdateType> NamesOf(TalentUpdateType);

struct TalentUpgrade {
  int Id = 0;
  TalentUpdateType TalentType = TalentUpdateType::Attack_Attack;
  int Value = 0;
  int CoinCost = 0;
  int StoneCost = 0;  // not used
  bool IsSpecial = false;  // has a background of its own in the tree
  bool IsLocked = false, IsAcquired = false;  // for tools that edit the tree; not stored

  static void Describe(TypeBuilder<TalentUpgrade>& type);
};

// All talents, grouped by the account level that unlocks them.
class TalentTreeTable final : public DataAsset {
 public:
  struct TierTalents {
    int Level = 0;
    std::vector<TalentUpgrade> TalentUpgradesList;
    bool IsLocked = true;  // as for a talent

    static void Describe(TypeBuilder<TierTalents>& type);
    int CostFormula() const { return 100 * Level + 50; }  // coins that a new talent costs
    void CreateNewObject(const TalentTreeTable& tree);  // adds a talent whose id is free in the whole tree
    std::string GetDisplayName() const;  // "Level: 4   :   Locked"
  };
  static void Describe(TypeBuilder<TalentTreeTable>& type);

  const std::vector<TierTalents>& TalentTierList() const { return TalentTierList_; }
  const TalentUpgrade* GetTalentById(int id) const;  // null if missing
  const TierTalents* GetTierOf(int id) const;  // null if missing

  // ---- for tools that edit the tree ----

  std::vector<TierTalents>& TalentTierList() { return TalentTierList_; }
  int GetNextLevel() const;  // the first level above all tiers
  int GetNextListId() const;  // the first id above those of all talents
  void CreateNewTier() { TalentTierList_.push_back({.Level = GetNextLevel()}); }
  void ButttonFunction() { CleartData(); }
  void CleartData();  // locks all tiers and talents, and marks none as acquired

 private:
  std::vector<TierTalents> TalentTierList_;
};

}  // namespace Vantor::TalentUpgrades
