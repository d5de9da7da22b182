#pragma once
#include <array>
#include <string>

#include "engine/objects/component.h"
#include "samples/older/gear/backpack.h"

namespace Vantor::GearSystem {

// The older gear that a run's runner wears. As players own none, developers list the pieces here that they want to
// test.
class GearEquipmentData final : public Backpack {
 public:
  static void Describe(TypeBuilder<GearEquipmentData>& type);

  std::string GetGearName(GearTypes type) const;  // with its rarity, such as "Long Whip_Common", or "unequipped"
  int GetGearLevel(GearTypes type) const;  // 0 without gear
  void InitGear();  // updates the slots from CurrentGear; slots without equipped gear stay as they are
  const LegacyGearConfig* Slot(GearTypes type) const { return slots_.at(static_cast<std::size_t>(type)); }
  void SetSlot(GearTypes type, const LegacyGearConfig* config) { slots_.at(static_cast<std::size_t>(type)) = config; }

 private:
  std::array<const LegacyGearConfig*, 6> slots_{};
};

// Applies the equipped gear's powers to the runner of the current run when it is enabled.
class ActivatePawnGearOnEnableBehaviour final : public Component {
 public:
  static void Describe(TypeBuilder<ActivatePawnGearOnEnableBehaviour>& type);
  void OnEnable() override;

 private:
  Ref<GearEquipmentData> EquipmentData_;
};

}  // namespace Vantor::GearSystem
