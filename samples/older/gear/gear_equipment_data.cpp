#include "samples/older/gear/gear_equipment_data.h"

namespace Vantor::GearSystem {

void GearEquipmentData::Describe(TypeBuilder<GearEquipmentData>& type) {
  type.Field("GearTable", &GearEquipmentData::GearTable_).Field("Inventory", &GearEquipmentData::Inventory);
}

const Gear* GearEquipmentData::GetEquippedGearDataByType(GearTypes type) const {
  for (const Gear& gear : Inventory)
    if (gear.IsEquipped && gear.GearType == type) return &gear;
  return nullptr;
}

std::string GearEquipmentData::GetGearName(GearTypes type) const {
  const Gear* const gear = GetEquippedGearDataByType(type);
  const LegacyGearConfig* const config = gear ? GearTable_->GetGearById(gear->ID) : nullptr;
  return config ? config->Name + "_" + std::string(NameOfEnum(gear->Rarity)) : "unequipped";
}

int GearEquipmentData::GetGearLevel(GearTypes type) const {
  const Gear* const gear = GetEquippedGearDataByType(type);
  return gear ? gear->Level : 0;
}

void GearEquipmentData::InitGear() {
  for (const auto& [name, type] : NamesOf(GearTypes()))
    if (const Gear* const gear = GetEquippedGearDataByType(type))
      slots_.at(static_cast<std::size_t>(type)) = GearTable_->GetGearById(gear->ID);
}

void ActivatePawnGearOnEnableBehaviour::Describe(TypeBuilder<ActivatePawnGearOnEnableBehaviour>& type) {
  type.Field("EquipmentData", &ActivatePawnGearOnEnableBehaviour::EquipmentData_);
}

void ActivatePawnGearOnEnableBehaviour::OnEnable() {
  EquipmentData_->InitGear();
  using enum GearTypes;
  for (const GearTypes type : {ArmAccesory, BackpackPet, LegAccesory, Tool, Totem}) {
    const Gear* const gear = EquipmentData_->GetEquippedGearDataByType(type);
    const LegacyGearConfig* const config = EquipmentData_->Slot(type);
    if (gear && config) config->Abilities.ApplyEffects(gear->Rarity, gear->Level);
  }
}

}  // namespace Vantor::GearSystem
