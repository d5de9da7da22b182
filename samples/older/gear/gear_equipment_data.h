#pragma once
#include <array>

#include "engine/objects/component.h"
#include "samples/older/gear/gear_table.h"

namespace Vantor::GearSystem {

// What is worn of the older generation, by place. Nobody owns any: whoever wants to try a piece names it here.
class GearEquipmentData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GearEquipmentData>& type);

  const GearSystem::GearTable& GearTable() const { return *GearTable_; }
  std::vector<Gear> Inventory;
  const Gear* GetEquippedGearDataByType(GearTypes type) const;  // null for none
  void InitGear();  // looks what is worn now; a place at which nothing is worn keeps what it had
  const LegacyGearConfig* Slot(GearTypes type) const { return slots_.at(static_cast<std::size_t>(type)); }

 private:
  Ref<GearSystem::GearTable> GearTable_;
  std::array<const LegacyGearConfig*, 6> slots_{};
};

// Puts it onto the runner of the active run when it is switched on.
class ActivatePawnGearOnEnableBehaviour final : public Component {
 public:
  static void Describe(TypeBuilder<ActivatePawnGearOnEnableBehaviour>& type);
  void OnEnable() override;

 private:
  Ref<GearEquipmentData> EquipmentData_;
};

}  // namespace Vantor::GearSystem
