/*
 * Finds a gear entry by its number or by the beginning of an item id. Both searches take the first
 * match and return a pointer into Gears_, which a change of that list can invalidate.
 */
#include "game/gear/gear_table.h"

#include <algorithm>

namespace Vantor::GearSystem {

void LegacyGearConfig::Describe(TypeBuilder<LegacyGearConfig>& type) {
  type.Field("ID", &LegacyGearConfig::ID)
      .Field("Name", &LegacyGearConfig::Name)
      .Field("ItemId", &LegacyGearConfig::ItemId)
      .Field("GearType", &LegacyGearConfig::GearType);
}
void GearTable::Describe(TypeBuilder<GearTable>& type) { type.Field("Gears", &GearTable::Gears_); }

const LegacyGearConfig* GearTable::GetGearById(int id) const {
  const auto found = std::ranges::find(Gears_, id, &LegacyGearConfig::ID);
  return found == Gears_.end() ? nullptr : &*found;
}
const LegacyGearConfig* GearTable::FindByItemId(std::string_view itemId) const {
  // An entry whose ItemId begins another's must come after it, or it hides the longer one.
  const auto found = std::ranges::find_if(Gears_, [&](const auto& gear) { return itemId.starts_with(gear.ItemId); });
  return found == Gears_.end() ? nullptr : &*found;
}

}  // namespace Vantor::GearSystem
