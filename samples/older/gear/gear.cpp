/*
 * Registers the fields of the older gear records under fixed names. Gear also serves as an element
 * of the backend's JSON gear list, where these names are the keys, so renaming one here changes
 * what can be read.
 */
#include "samples/older/gear/gear.h"

namespace Vantor::GearSystem {

void GearState::Describe(TypeBuilder<GearState>& type) {
  type.Field("ID", &GearState::ID)
      .Field("Rarity", &GearState::Rarity)
      .Field("Level", &GearState::Level)
      .Field("IsEquipped", &GearState::IsEquipped)
      .Field("IsEnabled", &GearState::IsEnabled)
      .Field("IsAcquired", &GearState::IsAcquired)
      .Field("IsFusion", &GearState::IsFusion);
}
void Gear::Describe(TypeBuilder<Gear>& type) {
  // Registering the base adds the GearState fields, so they must not be listed again here.
  type.Base<GearState>().Field("GearType", &Gear::GearType).Field("InstanceId", &Gear::InstanceId);
}

void Equipment::Describe(TypeBuilder<Equipment>& type) {
  type.Field("ID", &Equipment::ID)
      .Field("Name", &Equipment::Name)
      .Field("Description", &Equipment::Description)
      .Field("Type", &Equipment::Type)
      .Field("Icon", &Equipment::Icon)
      .Field("Rarity", &Equipment::Rarity)
      .Field("Level", &Equipment::Level)
      .Field("Attribute", &Equipment::Attribute)
      .Field("AttributeModifier", &Equipment::AttributeModifier);
}

}  // namespace Vantor::GearSystem
