#include "game/pets/hub/inventory_pet_popup.h"

#include "game/pets/hub/pet_info_card.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::UI {

void InventoryPetPopup::Describe(TypeBuilder<InventoryPetPopup>& type) {
  using Self = InventoryPetPopup;
  type.Field("NameText", &Self::NameText_)
      .Field("RarityText", &Self::RarityText_)
      .Field("PetIcon", &Self::PetIcon_)
      .Field("Core", &Self::Core_)
      .Field("Powers", &Self::Powers_)
      .Field("EntryTemplate", &Self::EntryTemplate_)
      .Field("BtnEquip", &Self::BtnEquip_)
      .Field("BtnUnequip", &Self::BtnUnequip_)
      .Field("BtnClose", &Self::BtnClose_);
}

void InventoryPetPopup::OnCreate() {
  BtnClose_->Clicked.Add(this, &InventoryPetPopup::Close);
  BtnEquip_->Clicked.Add(this, [this] { Chosen(true); });
  BtnUnequip_->Clicked.Add(this, [this] { Chosen(false); });
}

void InventoryPetPopup::Show(const VNTBackpack::PetPtr& pet) {
  Owner().SetActive(true);
  NameText_->SetText(pet->DisplayName());
  RarityText_->SetText(RarityAndKind(*pet));
  PetIcon_->SetSprite(pet->Data().Icon);
  Core_->ShowCorePower(*pet);
  const std::vector<std::string> perks = pet->GetPerkNames(false), traits = pet->GetTraitNames(false);
  Powers_->DestroyChildren();
  const auto add = [this]() -> PetPowerRow& {
    return PartOf<PetPowerRow>(Instantiate(EntryTemplate_->Owner(), Powers_.Get()));
  };
  for (const std::string& perk : perks) add().ShowPerk(perk);
  for (const std::string& trait : traits) add().ShowTrait(trait);
  BtnEquip_->Owner().SetActive(!pet->IsEquipped());
  BtnUnequip_->Owner().SetActive(pet->IsEquipped());
}

}  // namespace Vantor::UI
