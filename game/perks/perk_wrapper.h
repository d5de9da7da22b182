#pragma once
#include <memory>

#include "game/names.h"
#include "services/backend/inventory_item.h"

namespace Vantor::Perks {

// A perk as the backend describes it.
struct PerkWrapper {
  std::shared_ptr<const IInventoryItem> PerkItemData;
};

}  // namespace Vantor::Perks
