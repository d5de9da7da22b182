/*
 * Connects the equipped gear with its configuration and applies its powers when the behaviour is
 * enabled. InitGear stores a configuration for each equipped type in the slots, and OnEnable reads
 * those slots to find the abilities.
 */
#include "samples/older/gear/gear_equipment_data.h"

namespace Vantor::GearSystem {

void GearEquipmentData::Describe(TypeBuilder<GearEquipmentData>& type) { type.Base<Backpack>(); }

// Gives "unequipped" both when nothing of this type is worn and when the gear table doesn't know
// the worn piece's ID.
std::string GearEquipmentData::GetGearName(GearTypes type) const {
  const Gear* const gear = GetEquippedGearByType(type);
  const LegacyGearConfig* const config = gear ? GearTable().GetGearById(gear->ID) : nullptr;
  return config ? config->Name + "_" + std::string(NameOfEnum(gear->Rarity)) : "unequipped";
}

int GearEquipmentData::GetGearLevel(GearTypes type) const {
  const Gear* const gear = GetEquippedGearByType(type);
  return gear ? gear->Level : 0;
}

void GearEquipmentData::InitGear() {
  for (const auto& [name, type] : NamesOf(GearTypes()))
    if (const Gear* const gear = GetEquippedGearByType(type)) SetSlot(type, GearTable().GetGearById(gear->ID));
}

void ActivatePawnGearOnEnableBehaviour::Describe(TypeBuilder<ActivatePawnGearOnEnableBehaviour>& type) {
  type.Field("EquipmentData", &ActivatePawnGearOnEnableBehaviour::EquipmentData_);
}

void ActivatePawnGearOnEnableBehaviour::OnEnable() {
  // Must come before the loop, which takes the configurations from the slots filled here.
  EquipmentData_->InitGear();
  using enum GearTypes;
  // CompanionPet is not in this list, so its abilities aren't applied here even if its slot is
  // filled.
  for (const GearTypes type : {ArmAccesory, BackpackPet, LegAccesory, Tool, Totem}) {
    const Gear* const gear = EquipmentData_->GetEquippedGearByType(type);
    const LegacyGearConfig* const config = EquipmentData_->Slot(type);
    if (gear && config) config->Abilities.ApplyEffects(gear->Rarity, gear->Level);
  }
}

}  // namespace Vantor::GearSystem
