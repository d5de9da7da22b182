/*
 * Finds the backend's item for a perk id or for the name of a power, and can record that item as
 * the source of a power. Lookups go through Inventory(), so before the inventory is loaded they
 * log a warning and return null.
 */
#include "game/perks/dovu_perk_helper.h"

#include "engine/log/log.h"
#include "framework/objects/service_locator.h"
#include "game/powers/power.h"

namespace Vantor::Perks {

InventorySystem* DovuPerkHelper::Inventory() {
  auto* const inventory = ServiceLocator::Find<InventorySystem>();
  if (inventory && inventory->IsInitialized()) return inventory;
  LogWarning("Inventory not initialized. Cannot get Perk Definition.");
  return nullptr;
}

ItemPtr DovuPerkHelper::LookupPerk(std::string_view perkID) {
  const InventorySystem* const inventory = Inventory();
  return inventory ? inventory->FindDefinition(perkID) : nullptr;
}

ItemPtr DovuPerkHelper::LookupPerkOfPower(std::string_view powerName) {
  constexpr std::string_view Prefix = "Power_";
  // "Power_Glide" is looked up as "Glide"; a name without the prefix is used as it is.
  if (powerName.starts_with(Prefix)) powerName.remove_prefix(Prefix.size());
  return LookupPerk(powerName);
}

// If no item is found, the power's instance data stays untouched.
void DovuPerkHelper::AddDovuSourceForPerkOrTrait(Power& power, std::string_view powerName) {
  if (ItemPtr item = LookupPerkOfPower(powerName)) {
    power.InstanceData[typeid(PowerSourceInfo)] = PowerSourceInfo{std::move(item)};
  }
}

}  // namespace Vantor::Perks
