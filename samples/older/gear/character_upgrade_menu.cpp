/*
 * Builds a list of cards from text-only equipment records and shows one record's details in a
 * popup. OnStart fills the cards and gives each one a press handler, which leads to
 * HandleEquipmentSelected. That method opens the popup on the first press, keeps it in
 * EquipmentInfoPopup_ and shows the same one again later. Focus moves with it: the menu gives
 * focus up when the popup is filled and takes it back when the popup's close button is clicked.
 */
#include "samples/older/gear/character_upgrade_menu.h"

#include "engine/data/assets.h"
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::UI {

using GearSystem::Equipment, GearSystem::GearRarities;

// Turns the text into a rarity without ever failing: "EPIC" gives Epic, while "legendary", an
// empty string or a misspelling gives Common.
static GearRarities RarityFrom(const std::string& word) {
  if (EqualsIgnoringCase(word, "epic")) return GearRarities::Epic;
  return EqualsIgnoringCase(word, "rare") ? GearRarities::Rare : GearRarities::Common;
}

void EquipmentInfoPopup::Describe(TypeBuilder<EquipmentInfoPopup>& type) {
  type.Base<PopupOfOpener>()
      .Field("Name", &EquipmentInfoPopup::Name_)
      .Field("Description", &EquipmentInfoPopup::Description_)
      .Field("Rarity", &EquipmentInfoPopup::Rarity_)
      .Field("NameBackground", &EquipmentInfoPopup::NameBackground_)
      .Field("EquipmentIcon", &EquipmentInfoPopup::EquipmentIcon_)
      .Field("RarityBackground", &EquipmentInfoPopup::RarityBackground_)
      .Field("RarityCommonColor", &EquipmentInfoPopup::RarityCommonColor_)
      .Field("RarityRareColor", &EquipmentInfoPopup::RarityRareColor_)
      .Field("RarityEpicColor", &EquipmentInfoPopup::RarityEpicColor_);
}

Colour EquipmentInfoPopup::GetColorForRarity(const std::string& rarity) const {
  switch (RarityFrom(rarity)) {
    case GearRarities::Epic: return RarityEpicColor_;
    case GearRarities::Rare: return RarityRareColor_;
    default: return RarityCommonColor_;
  }
}

// Sets the texts and the colour only. The icon and the rarity background come from the menu, which
// looks the sprites up and passes them in right after this call.
void EquipmentInfoPopup::Initialize(const Equipment& equipment) {
  Name_->SetText(equipment.Name);
  Description_->SetText(equipment.Description);
  Rarity_->SetText(equipment.Rarity);
  const Colour colour = GetColorForRarity(equipment.Rarity);
  Rarity_->SetColour(colour);
  NameBackground_->SetColour(colour);
}

void CharacterUpgradeMenu::Describe(TypeBuilder<CharacterUpgradeMenu>& type) {
  type.Base<Menu>()
      .Field("EquipmentList", &CharacterUpgradeMenu::EquipmentList_)
      .Field("Rarities", &CharacterUpgradeMenu::Rarities_)
      .Field("InventoryArea", &CharacterUpgradeMenu::InventoryArea_)
      .Field("CardTemplate", &CharacterUpgradeMenu::CardTemplate_)
      .Field("EquipmentInfoPopupAsset", &CharacterUpgradeMenu::EquipmentInfoPopupAsset_)
      .Field("CloseTab", &CharacterUpgradeMenu::CloseTab);
}

void CharacterUpgradeMenu::OnStart() {
  Menu::OnStart();
  // The press handler keeps a reference to the equipment instead of a copy, so the entries of
  // EquipmentList_ must stay in place while their cards can be pressed.
  FillList<Card>(*InventoryArea_, *CardTemplate_, EquipmentList_, [this](Card& card, const Equipment& equipment) {
    card.Show(GetIconForEquipment(equipment.Icon), RarityFrom(equipment.Rarity));
    PartOf<Button>(card.Owner()).Clicked.Add(this, [this, &equipment] { HandleEquipmentSelected(equipment); });
  });
}

Ref<Sprite> CharacterUpgradeMenu::GetIconForEquipment(const std::string& equipmentIcon) {
  // Checks the name first, so equipment whose icon is no known asset gets the keystone icon.
  return assets->Find<Sprite>(assets->Exists(equipmentIcon) ? equipmentIcon : "icons/keystone");
}
Ref<Sprite> CharacterUpgradeMenu::GetBackgroundForRarity(const std::string& rarity) const {
  return Rarities_->FindRarityDetails(RarityFrom(rarity)).BackgroundSprite;
}

void CharacterUpgradeMenu::HandleEquipmentSelected(const Equipment& equipment) {
  // The close handler is added only in the branch that opens the popup. Adding it on every press
  // would run it several times for one click.
  if (EquipmentInfoPopup_) {
    EquipmentInfoPopup_->Show();
  } else {
    Menu& opened = Services().MenuOpener().OpenMenu(*EquipmentInfoPopupAsset_);
    EquipmentInfoPopup_ = dynamic_cast<EquipmentInfoPopup*>(&opened);
    // Returns before the focus changes, so this menu stays usable when the template isn't an
    // EquipmentInfoPopup.
    if (!EquipmentInfoPopup_) return;
    EquipmentInfoPopup_->CloseButtonClicked.Add(this, &CharacterUpgradeMenu::EquipmentCloseButtonClicked);
  }
  EquipmentInfoPopup_->Initialize(equipment);
  EquipmentInfoPopup_->SetEquipmentIcon(GetIconForEquipment(equipment.Icon));
  EquipmentInfoPopup_->SetRarityBackground(GetBackgroundForRarity(equipment.Rarity));
  SetHasFocus(false);
}

void CharacterUpgradeMenu::EquipmentCloseButtonClicked() {
  // Hides the popup but keeps the reference, so the next press takes the Show branch.
  EquipmentInfoPopup_->Hide();
  SetHasFocus(true);
}

void CharacterUpgradeMenu::HandleHideStarted() {
  // The popup is a menu of its own, so it has to be hidden along with this one. It may not have
  // been opened yet, or may already be hidden.
  if (EquipmentInfoPopup_ && EquipmentInfoPopup_->Shown()) EquipmentInfoPopup_->Hide();
}

}  // namespace Vantor::UI
