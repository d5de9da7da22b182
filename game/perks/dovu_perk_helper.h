#pragma once
#include <string_view>

#include "game/perks/perk_wrapper.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Perks {

// Finds perks in the backend's catalogue.
struct DovuPerkHelper {
  static InventorySystem* Inventory();  // null, and a warning in the log, until it is loaded
  static ItemPtr LookupPerk(std::string_view perkID);  // null when there is none
  static ItemPtr LookupPerkOfPower(std::string_view powerName);  // "Power_" before the perk's id is passed over

  // One of each that the player does not own yet.
  static Amounts MissingPerks(const InventorySystem& inventory, bool (*isWanted)(const IInventoryItem& perk));
};

}  // namespace Vantor::Perks
