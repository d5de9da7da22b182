/*
 * Maps an item id to the gear family whose ItemId it begins with.
 */
#include "game/gear/gear_families.h"

#include <algorithm>

namespace Vantor::GearSystem {

void GearFamily::Describe(TypeBuilder<GearFamily>& type) {
  type.Field("ID", &GearFamily::ID)
      .Field("Name", &GearFamily::Name)
      .Field("ItemId", &GearFamily::ItemId)
      .Field("GearType", &GearFamily::GearType)
      .Field("OnBody", &GearFamily::OnBody);
}

void GearFamilies::Describe(TypeBuilder<GearFamilies>& type) { type.Field("Families", &GearFamilies::Families_); }

const GearFamily* GearFamilies::FindByItemId(std::string_view itemId) const {
  // The first match wins, so of two families with "Hook" and "HookLong" the longer has to be
  // listed first. The pointer refers into Families_.
  const auto found =
      std::ranges::find_if(Families_, [&](const auto& family) { return itemId.starts_with(family.ItemId); });
  return found == Families_.end() ? nullptr : &*found;
}

}  // namespace Vantor::GearSystem
