/*
 * Holds the lookups in the talent table and the helpers for tools that edit it. Lookups go through
 * the tiers in stored order, and GetTalentById builds on GetTierOf. New levels and ids are derived
 * from the highest ones present, so no counter has to be stored.
 */
#include "game/talents/talent_tree_table.h"

#include <algorithm>

#include "engine/text/format.h"

namespace Vantor::TalentUpgrades {

// These names also form the localization keys, as in "Talent_Pets_Danger". Renaming an entry
// therefore requires new keys for its texts.
EnumNames<TalentUpdateType> NamesOf(TalentUpdateType) {
  using enum TalentUpdateType;
  static constexpr std::pair<std::string_view, TalentUpdateType> names[] = {
      {"Attack_Attack", Attack_Attack},
      {"Attack_SuperiorAttack", Attack_SuperiorAttack},
      {"Reward_CoinHunter", Reward_CoinHunter},
      {"Reward_SuperiorCoinHunter", Reward_SuperiorCoinHunter},
      {"Reward_HeroPowerUp", Reward_HeroPowerUp},
      {"Reward_ChestHunter", Reward_ChestHunter},
      {"Agility_EnhanceArmorHit", Agility_EnhanceArmorHit},
      {"Agility_EnhanceArmorRange", Agility_EnhanceArmorRange},
      {"Agility_Nimble", Agility_Nimble},
      {"Pets_Danger", Pets_Danger},
      {"Pets_SuperiorDanger", Pets_SuperiorDanger},
      {"Pets_PetMastery", Pets_PetMastery},
      {"Pets_Superior", Pets_Superior},
      {"Health_Strength", Health_Strength},
      {"Health_Recover", Health_Recover},
      {"Score_Multiplier", Score_Multiplier},
      {"Score_SuperiorMultiplier", Score_SuperiorMultiplier}};
  return names;
}

void TalentUpgrade::Describe(TypeBuilder<TalentUpgrade>& type) {
  type.Field("Id", &TalentUpgrade::Id)
      .Field("TalentType", &TalentUpgrade::TalentType)
      .Field("Value", &TalentUpgrade::Value)
      .Field("CoinCost", &TalentUpgrade::CoinCost)
      .Field("StoneCost", &TalentUpgrade::StoneCost)
      .Field("IsSpecial", &TalentUpgrade::IsSpecial);
}
void TalentTreeTable::TierTalents::Describe(TypeBuilder<TierTalents>& type) {
  type.Field("Level", &TierTalents::Level).Field("TalentUpgradesList", &TierTalents::TalentUpgradesList);
}
void TalentTreeTable::Describe(TypeBuilder<TalentTreeTable>& type) {
  type.Field("TalentTierList", &TalentTreeTable::TalentTierList_);
}

const TalentUpgrade* TalentTreeTable::GetTalentById(int id) const {
  const TierTalents* const tier = GetTierOf(id);
  // The find cannot miss, because GetTierOf has just seen the id in this very tier; only so may
  // its result be dereferenced.
  return tier ? &*std::ranges::find(tier->TalentUpgradesList, id, &TalentUpgrade::Id) : nullptr;
}
// If an id occurs twice, the tier that stands first in the table wins.
const TalentTreeTable::TierTalents* TalentTreeTable::GetTierOf(int id) const {
  for (const TierTalents& tier : TalentTierList_) {
    if (std::ranges::count(tier.TalentUpgradesList, id, &TalentUpgrade::Id) > 0) return &tier;
  }
  return nullptr;
}
// Gaps are not filled: levels 1, 2 and 5 give 6. An empty table gives 1.
int TalentTreeTable::GetNextLevel() const {
  int highest = 0;
  for (const TierTalents& tier : TalentTierList_) highest = std::max(highest, tier.Level);
  return highest + 1;
}

// Searches all tiers, since an id must be unique in the whole tree and not just in its tier.
int TalentTreeTable::GetNextListId() const {
  int highest = 0;
  for (const TierTalents& tier : TalentTierList_)
    for (const TalentUpgrade& talent : tier.TalentUpgradesList) highest = std::max(highest, talent.Id);
  return highest + 1;
}
// The tree is needed for the free id, as a tier knows only its own talents. At level 4 the new
// talent costs 100 * 4 + 50 = 450 coins. Adding may move the list, so earlier pointers to its
// talents become invalid.
void TalentTreeTable::TierTalents::CreateNewObject(const TalentTreeTable& tree) {
  TalentUpgradesList.push_back({.Id = tree.GetNextListId(), .CoinCost = CostFormula()});
}
std::string TalentTreeTable::TierTalents::GetDisplayName() const {
  return Format("Level: {0}   :   {1}", Level, IsLocked ? "Locked" : "Unlocked");
}
// Resets only the flags for tools. Levels, ids, costs and the player's own talents stay as they
// are.
void TalentTreeTable::CleartData() {
  for (TierTalents& tier : TalentTierList_) {
    tier.IsLocked = true;
    for (TalentUpgrade& talent : tier.TalentUpgradesList) {
      talent.IsLocked = true;
      talent.IsAcquired = false;
    }
  }
}

}  // namespace Vantor::TalentUpgrades
