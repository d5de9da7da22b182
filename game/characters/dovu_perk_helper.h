#pragma once
#include <string_view>

#include "game/names.h"
#include "services/backend/inventory_system.h"

namespace Ostrel::Nembra::RunnerMode {
class Power;
}
namespace Vantor::Characters {
struct CharacterTraitDataRaw;
}

namespace Vantor::Perks {

// In InstanceData of a power that came from a perk or trait.
struct PowerSourceInfo {
  ItemPtr Item;
};

// Finds perks in the backend's catalogue.
struct DovuPerkHelper {
  static InventorySystem* Inventory();  // null, with a warning in the log, until the inventory is loaded
  static bool IsPerk(const IInventoryItem& item);
  static ItemPtr LookupPerk(std::string_view perkID);  // null if missing
  static ItemPtr LookupPerkOfPower(std::string_view powerName);  // ignores the prefix "Power_" before the perk's id
  // The characters' record of a trait; null if missing.
  static const Characters::CharacterTraitDataRaw* LookupTrait(const std::string& traitID);
  // Stores the perk or trait of this name, if there is one, as PowerSourceInfo in the power's InstanceData.
  static void AddDovuSourceForPerkOrTrait(Power& power, std::string_view powerName);

  // One of each perk that isWanted accepts and the player does not own yet.
  static Amounts MissingPerks(const InventorySystem& inventory, bool (*isWanted)(const IInventoryItem& perk));
};

// Text properties of a perk in the catalogue. A missing property gives a text that names it.
struct CharacterItemExtensions {
  static std::string GetStringProperty(const IInventoryItem& item, std::string_view propertyName);
  static std::string AsPerkGetPowerName(const IInventoryItem& item) { return GetStringProperty(item, "power"); }
  static std::string AsPerkGetIconPath(const IInventoryItem& item) { return GetStringProperty(item, "icon"); }
};

}  // namespace Vantor::Perks
