#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/gear/gear_types.h"

namespace Vantor::GearSystem {

struct InventoryUtils {
  // Returns the rarity whose name is part of a set's: "PetRare" is Rare. The lowest if there are several.
  static std::optional<GearRarities> FindRarityFromItemSets(const std::vector<std::string>& itemSets);
};

}  // namespace Vantor::GearSystem
