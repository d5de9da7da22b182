#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/menus/menu.h"
#include "game/gear/card.h"
#include "samples/older/gear/gear.h"

namespace Vantor::UI {

// Shows the details of one piece of Equipment, the oldest kind of gear.
class EquipmentInfoPopup final : public Menu {
 public:
  static void Describe(TypeBuilder<EquipmentInfoPopup>& type);
  void Initialize(const GearSystem::Equipment& equipment);

 private:
  void HandleShowCompleted() override { SetHasFocus(true); }
  void HandleHideStarted() override { SetHasFocus(false); }
  void OnBackPressed() override { Hide(); }

  Ref<Label> Name_, Description_;
  Ref<Card> Card_;
};

// Lists all Equipment as cards.
class CharacterUpgradeMenu final : public Menu {
 public:
  static void Describe(TypeBuilder<CharacterUpgradeMenu>& type);
  void OnStart() override;

 private:
  void HandleEquipmentSelected(const GearSystem::Equipment& equipment);

  std::vector<GearSystem::Equipment> EquipmentList_;
  Ref<SceneObject> InventoryArea_, CardTemplate_;
  Ref<EquipmentInfoPopup> EquipmentInfoPopup_;
};

}  // namespace Vantor::UI
