#pragma once
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/gear/gear_families.h"
#include "services/backend/inventory_system.h"

namespace Vantor {

// Shows on the runner above it what he wears, in the hub and in the run.
class InGameGearViewController final : public Component {
 public:
  static void Describe(TypeBuilder<InGameGearViewController>& type);
  void OnStart() override;
  void OnUpdate() override;

 private:
  void ShowGear(InventorySystem& inventory);

  std::vector<const GearSystem::GearFamily*> shown_;
  std::string runner_;  // whose gear that is
};

}  // namespace Vantor
