#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/gear/gear_types.h"

namespace Vantor::GearSystem {

struct InventoryUtils {
  // Items belong to sets, and one of these is named after their rarity. Of several the lowest counts; none without one.
  static std::optional<GearRarities> FindRarityFromItemSets(const std::vector<std::string>& itemSets);
};

}  // namespace Vantor::GearSystem
