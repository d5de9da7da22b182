/*
 * Looks up perks and traits in the backend's catalogue and works out which perks a player lacks.
 * Lookups of perks run through Inventory(), which asks CharactersSystem, so before the inventory
 * has loaded they log a warning and give null. LookupTrait instead searches the traits that
 * CharactersSystem has fetched.
 */
#include "game/characters/dovu_perk_helper.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/characters/characters_system.h"
#include "game/powers/power.h"

namespace Vantor::Perks {

InventorySystem* DovuPerkHelper::Inventory() {
  auto* const inventory = Characters::CharactersSystem::Inventory();
  if (!inventory) LogWarning("Inventory not initialized. Cannot get Perk Definition.");
  return inventory;
}

bool DovuPerkHelper::IsPerk(const IInventoryItem& item) { return EqualsIgnoringCase(item.Category(), "perk"); }

ItemPtr DovuPerkHelper::LookupPerk(std::string_view perkID) {
  const InventorySystem* const inventory = Inventory();
  return inventory ? inventory->FindDefinition(perkID) : nullptr;
}

ItemPtr DovuPerkHelper::LookupPerkOfPower(std::string_view powerName) {
  constexpr std::string_view Prefix = "Power_";
  // "Power_Dash" gives "Dash"; a name without the prefix is looked up as it is.
  if (powerName.starts_with(Prefix)) powerName.remove_prefix(Prefix.size());
  return LookupPerk(powerName);
}

const Characters::CharacterTraitDataRaw* DovuPerkHelper::LookupTrait(const std::string& traitID) {
  return Characters::CharactersSystem::Instance().FindTrait(traitID);
}

void DovuPerkHelper::AddDovuSourceForPerkOrTrait(Power& power, std::string_view powerName) {
  // The lookup does not check the category, so the item of a trait is found as well as a perk.
  // Without a match InstanceData stays as it was.
  if (ItemPtr perk = LookupPerkOfPower(powerName))
    power.InstanceData[typeid(PowerSourceInfo)] = PowerSourceInfo{std::move(perk)};
}

Amounts DovuPerkHelper::MissingPerks(const InventorySystem& inventory, bool (*isWanted)(const IInventoryItem& perk)) {
  Amounts missing;
  for (const ItemPtr& definition : inventory.Catalog()) {
    if (!IsPerk(*definition) || !isWanted(*definition)) continue;
    const bool owned = std::ranges::any_of(inventory.Items(), [&](const ItemPtr& item) {
      // An entry with a count of 0 does not count as owned, so such a perk is listed as missing.
      return IsPerk(*item) && item->Id() == definition->Id() && item->Count() >= 1;
    });
    if (!owned) missing.emplace_back(definition->Id(), 1);
  }
  return missing;
}

std::string CharacterItemExtensions::GetStringProperty(const IInventoryItem& item, std::string_view propertyName) {
  return item.StringProperty(propertyName)
      .value_or(Format("Perk '{0}' has no data called '{1}'", item.Name(), propertyName));
}

}  // namespace Vantor::Perks
