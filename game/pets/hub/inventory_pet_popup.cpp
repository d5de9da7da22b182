/*
 * Shows one pet in a popup and changes through the backpack whether it is equipped. Show stores
 * the pet that the buttons act on, and SetBackpack must have been called before either button is
 * used. The perk and trait entries are copies of hidden templates and are replaced at each Show.
 */
#include "game/pets/hub/inventory_pet_popup.h"

#include "engine/ui/text/texts.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/pets/pet.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

void InventoryPetPopup::Describe(TypeBuilder<InventoryPetPopup>& type) {
  using Self = InventoryPetPopup;
  type.Field("NameText", &Self::NameText_)
      .Field("RarityText", &Self::RarityText_)
      .Field("DescriptionText", &Self::DescriptionText_)
      .Field("PetWidgetSetup", &Self::PetWidgetSetup_)
      .Field("PerksHeader", &Self::PerksHeader_)
      .Field("PerksEntryTemplate", &Self::PerksEntryTemplate_)
      .Field("TraitsHeader", &Self::TraitsHeader_)
      .Field("TraitsEntryTemplate", &Self::TraitsEntryTemplate_)
      .Field("BtnEquip", &Self::BtnEquip_)
      .Field("BtnUnequip", &Self::BtnUnequip_)
      .Field("BtnClose", &Self::BtnClose_);
}

void InventoryPetPopup::OnCreate() {
  BtnClose_->Clicked.Add(this, &InventoryPetPopup::Close);
  BtnEquip_->Clicked.Add(this, [this] { return SetPetEquipped(true); });
  BtnUnequip_->Clicked.Add(this, [this] { return SetPetEquipped(false); });
  // The templates stay in the list as hidden patterns; AddEntry switches on each copy.
  PerksEntryTemplate_->SetActive(false);
  TraitsEntryTemplate_->SetActive(false);
}

void InventoryPetPopup::Show(const VNTBackpack::PetPtr& pet) {
  Pet = pet;
  Owner().SetActive(true);
  PetWidgetSetup_->Setup(pet);
  NameText_->SetText(LocalizedTextHelper::LocalizeDefault(pet->Data().Name));
  RarityText_->SetText(texts->Find("Rarity_" + std::string(NameOfEnum(pet->Rarity()))));
  DescriptionText_->SetText(pet->Data().Description);
  BtnEquip_->Owner().SetActive(!pet->IsEquipped());
  BtnUnequip_->Owner().SetActive(pet->IsEquipped());

  // The member is emptied as the old entries are destroyed, so the next Show does not destroy them
  // a second time.
  for (const auto& entry : std::exchange(PerksAndTraitsEntries_, {})) Destroy(entry);
  const std::vector<std::string> perks = pet->GetPerkNames(true), traits = pet->GetTraitNames(true);
  PerksHeader_->SetActive(!perks.empty());
  TraitsHeader_->SetActive(!traits.empty());
  // Each perk goes directly below the header and pushes the earlier ones down: A and then B end up
  // as B, A. The traits are added at the end of the list instead and keep their order.
  for (const std::string& perk : perks) AddEntry(*PerksEntryTemplate_, perk, PerksHeader_->SiblingIndex() + 1);
  for (const std::string& trait : traits) AddEntry(*TraitsEntryTemplate_, trait, INT32_MAX);
}

void InventoryPetPopup::AddEntry(const SceneObject& entryTemplate, const std::string& name, int place) {
  SceneObject& entry = Instantiate(entryTemplate, entryTemplate.Parent());
  entry.SetActive(true);
  entry.SetSiblingIndex(place);
  entry.FindInChildren<Label>()->SetText(name);
  PerksAndTraitsEntries_.emplace_back(&entry);
}

// If the backpack call fails, neither the report nor the event follows. Unequipping raises
// PetEquipped as well, but is not reported as a game event. The popup does not close or refresh
// itself here; that is left to the listeners.
Task<> InventoryPetPopup::SetPetEquipped(bool equipped) {
  if (!co_await Try(*this, equipped ? Backpack_->EquipPetAsync(Pet) : Backpack_->UnequipPetAsync(Pet))) co_return;
  if (equipped) GameEventSystem::Report(MetaGameEvents::PetEquipped, 1, 0);
  PetEquipped();
}

}  // namespace Vantor::UI
