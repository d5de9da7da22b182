#pragma once
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/gear/gear_families.h"
#include "services/backend/inventory_system.h"

namespace Vantor {

// Shows the equipped gear on the runner above this object, in the hub and during the run.
class InGameGearViewController final : public Component {
 public:
  static void Describe(TypeBuilder<InGameGearViewController>& type);
  void OnStart() override;
  void OnUpdate() override;

 private:
  void ShowGear(InventorySystem& inventory);

  std::vector<const GearSystem::GearFamily*> shown_;
  std::string runner_;  // id of the runner whose gear is shown
};

}  // namespace Vantor
