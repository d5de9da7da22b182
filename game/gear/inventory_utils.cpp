#include "game/gear/inventory_utils.h"

#include <algorithm>

namespace Vantor::GearSystem {

std::optional<GearRarities> InventoryUtils::FindRarityFromItemSets(const std::vector<std::string>& itemSets) {
  for (const auto& [name, rarity] : NamesOf(GearRarities())) {
    if (std::ranges::find(itemSets, name) != itemSets.end()) return rarity;
  }
  return std::nullopt;
}

}  // namespace Vantor::GearSystem
