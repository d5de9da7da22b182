#pragma once
#include "engine/objects/component.h"
#include "game/names.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"

namespace Vantor::UI {

// Tells before a run that the energy for worn gear is used up, or will be by the next run. Hidden while there is more,
// and while the runner wears no gear.
class GearEnergyMark final : public Component {
 public:
  static void Describe(TypeBuilder<GearEnergyMark>& type);

  void OnCreate() override;
  void OnEnable() override { Show(); }  // another runner may be chosen

 private:
  void OnPurseChanged(EconomySystem&) { Show(); }
  void OnBagChanged(InventorySystem&) { Show(); }
  void Show();

  Ref<SceneObject> Sign_;  // a child, because this component has to stay active
};

}  // namespace Vantor::UI
