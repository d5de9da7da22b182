/*
 * Collects the perks once, in the constructor, from the inventory's catalogue, and answers later
 * questions by a linear search. If there is no inventory at that time, the list stays empty and
 * GetPerkName gives back ids as text.
 */
#include "tools/pages/perks_descriptions.h"

#include <algorithm>

#include "game/characters/dovu_perk_helper.h"
#include "game/perks/perk_wrapper.h"
#include "game/rewards/rewards_catalog.h"

namespace Vantor::Tools {

PerksDescriptions::PerksDescriptions() {
  const InventorySystem* const inventory = Perks::DovuPerkHelper::Inventory();
  if (!inventory) return;
  for (const ItemPtr& item : inventory->Catalog()) {
    if (!Perks::DovuPerkHelper::IsPerk(*item)) continue;
    const int id = Perks::PerkWrapper({.InventoryItem = item}).PerkID;
    // Id 0 is left out, and of several items with the same perk id the first in the catalogue
    // counts.
    if (id == 0 || Find(id)) continue;
    const Rewards::RewardDisplayData look = Rewards::RewardsCatalog::Instance().Get(item->Id());
    perks_.push_back({id, look.Name, look.Description, look.Picture});
  }
}

const PerksDescriptions::PerkDescription* PerksDescriptions::Find(int perkID) const {
  const auto found = std::ranges::find(perks_, perkID, &PerkDescription::PerkID);
  return found == perks_.end() ? nullptr : &*found;
}

std::string PerksDescriptions::GetPerkName(int perkID) const {
  const PerkDescription* const perk = Find(perkID);
  return perk ? perk->Name : std::to_string(perkID);
}

}  // namespace Vantor::Tools
