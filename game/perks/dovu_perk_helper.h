#pragma once
#include <string_view>

#include "game/perks/perk_wrapper.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Perks {

// Finds perks in the backend's catalogue.
struct DovuPerkHelper {
  static InventorySystem* Inventory();  // null, with a warning in the log, until the inventory is loaded
  static ItemPtr LookupPerk(std::string_view perkID);  // null if missing
  static ItemPtr LookupPerkOfPower(std::string_view powerName);  // ignores the prefix "Power_" before the perk's id

  // One of each perk that isWanted accepts and the player does not own yet.
  static Amounts MissingPerks(const InventorySystem& inventory, bool (*isWanted)(const IInventoryItem& perk));
};

}  // namespace Vantor::Perks
