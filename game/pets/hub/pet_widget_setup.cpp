/*
 * Dresses a tile either for a pet from the backpack or for an egg. Both ways share ShowRarity,
 * which takes sprite and colour from the gear settings.
 */
#include "game/pets/hub/pet_widget_setup.h"

#include "game/pets/pet.h"

namespace Vantor::UI {

void PetWidgetSetup::Describe(TypeBuilder<PetWidgetSetup>& type) {
  type.Field("GearSettings", &PetWidgetSetup::GearSettings_)
      .Field("Icon", &PetWidgetSetup::Icon_)
      .Field("RarityFrame", &PetWidgetSetup::RarityFrame_)
      .Field("EquippedTag", &PetWidgetSetup::EquippedTag_)
      .Field("PetEggName", &PetWidgetSetup::PetEggName_);
}

void PetWidgetSetup::Setup(const VNTBackpack::PetPtr& pet) {
  pet_ = pet;
  Icon_->SetSprite(pet->Data().Icon);
  ShowRarity(pet->Rarity());
  EquippedTag_->SetActive(pet->IsEquipped());
}

// Sets neither pet_ nor the icon, so PetInstanceID may be called only on a tile that went through
// Setup. The label PetEggName_ must exist here.
void PetWidgetSetup::SetupForEgg(const IInventoryItem& egg) {
  ShowRarity(GearSystem::GearRarities::Rare);
  EquippedTag_->SetActive(true);
  PetEggName_->SetText(egg.StringProperty("value").value_or(""));
}

void PetWidgetSetup::ShowRarity(GearSystem::GearRarities rarity) {
  const auto look = GearSettings_->FindRarityDetails(rarity);
  RarityFrame_->SetSprite(look.BackgroundSprite);
  RarityFrame_->SetColour(look.ArtColor);  // the rarities share one sprite
}

}  // namespace Vantor::UI
