#pragma once
#include "engine/ui/button.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/pets/hub/pet_power_row.h"

namespace Vantor::UI {

// All about one pet, before it comes along: how it helps, what it has learnt, what it was born with.
class InventoryPetPopup final : public Component {
 public:
  static void Describe(TypeBuilder<InventoryPetPopup>& type);
  void Show(const VNTBackpack::PetPtr& pet);
  void Close() { Owner().SetActive(false); }
  Event<bool /*comes along*/> Chosen;  // else it stays at home

  void OnCreate() override;

 private:
  Ref<Label> NameText_, RarityText_;
  Ref<Image> PetIcon_;
  Ref<PetPowerRow> Core_, EntryTemplate_;
  Ref<SceneObject> Powers_;  // its perks and traits
  Ref<Button> BtnEquip_, BtnUnequip_, BtnClose_;
};

}  // namespace Vantor::UI
