#include "game/talents/talent_tree_table.h"

#include <algorithm>

#include "engine/text/format.h"

namespace Vantor::TalentUpgrades {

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

// The page shows one talent on each side of the tier's level, which would cover a talent in the middle.
void TalentTreeTable::CheckContent(const Reader& reader) const {
  for (const TierTalents& tier : TalentTierList_) {
    if (tier.TalentUpgradesList.size() != 2)
      reader.Complain(Format("the tier of level {0} needs two talents", tier.Level));
  }
}

const TalentUpgrade* TalentTreeTable::GetTalentById(int id) const {
  const TierTalents* const tier = GetTierOf(id);
  return tier ? &*std::ranges::find(tier->TalentUpgradesList, id, &TalentUpgrade::Id) : nullptr;
}
const TalentTreeTable::TierTalents* TalentTreeTable::GetTierOf(int id) const {
  for (const TierTalents& tier : TalentTierList_) {
    if (std::ranges::count(tier.TalentUpgradesList, id, &TalentUpgrade::Id) > 0) return &tier;
  }
  return nullptr;
}
int TalentTreeTable::GetNextLevel() const {
  int highest = 0;
  for (const TierTalents& tier : TalentTierList_) highest = std::max(highest, tier.Level);
  return highest + 1;
}

}  // namespace Vantor::TalentUpgrades
