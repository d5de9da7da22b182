#pragma once
#include "engine/ui/button.h"
#include "game/pets/hub/pet_widget_setup.h"

namespace Vantor::UI {

// Shows a pet's kind, perks and traits, and equips or unequips the pet.
class InventoryPetPopup final : public Component {
 public:
  static void Describe(TypeBuilder<InventoryPetPopup>& type);
  static void SetBackpack(Ref<VNTBackpack> backpack) { Backpack_ = backpack; }  // needed by SetPetEquipped

  void Show(const VNTBackpack::PetPtr& pet);
  void Close() { Owner().SetActive(false); }
  Task<> SetPetEquipped(bool equipped);
  Event<> PetEquipped;  // raised after the pet was equipped or unequipped
  VNTBackpack::PetPtr Pet;  // the pet that SetPetEquipped changes

  void OnCreate() override;

 private:
  void AddEntry(const SceneObject& entryTemplate, const std::string& name, int place);

  inline static constinit Ref<VNTBackpack> Backpack_;
  Ref<Label> NameText_, RarityText_, DescriptionText_;
  Ref<PetWidgetSetup> PetWidgetSetup_;
  Ref<SceneObject> PerksHeader_, PerksEntryTemplate_, TraitsHeader_, TraitsEntryTemplate_;  // in one list
  Ref<Button> BtnEquip_, BtnUnequip_, BtnClose_;
  std::vector<Ref<SceneObject>> PerksAndTraitsEntries_;
};

}  // namespace Vantor::UI
