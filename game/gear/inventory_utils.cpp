/*
 * Derives a rarity from the names of item sets.
 */
#include "game/gear/inventory_utils.h"

#include <algorithm>

#include "engine/text/text.h"

namespace Vantor::GearSystem {

std::optional<GearRarities> InventoryUtils::FindRarityFromItemSets(const std::vector<std::string>& itemSets) {
  // Rarities form the outer loop, so the lowest one wins whatever the order of the sets.
  for (const auto& [name, rarity] : NamesOf(GearRarities())) {
    if (std::ranges::any_of(itemSets, [&](const std::string& set) { return Contains(set, name); })) return rarity;
  }
  return std::nullopt;
}

}  // namespace Vantor::GearSystem
