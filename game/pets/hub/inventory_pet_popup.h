#pragma once
#include "engine/ui/button.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/pets/hub/pet_power_row.h"

namespace Vantor::UI {

// Shows a pet's core power, perks and traits, and lets the player equip or unequip the pet.
class InventoryPetPopup final : public Component {
 public:
  static void Describe(TypeBuilder<InventoryPetPopup>& type);
  void Show(const VNTBackpack::PetPtr& pet);
  void Close() { Owner().SetActive(false); }
  Event<bool /*comes along*/> Chosen;  // false: unequip the pet

  void OnCreate() override;

 private:
  Ref<Label> NameText_, RarityText_;
  Ref<Image> PetIcon_;
  Ref<PetPowerRow> Core_, EntryTemplate_;
  Ref<SceneObject> Powers_;  // icons of the pet's perks and traits
  Ref<Button> BtnEquip_, BtnUnequip_, BtnClose_;
};

}  // namespace Vantor::UI
