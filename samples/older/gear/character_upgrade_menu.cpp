#include "samples/older/gear/character_upgrade_menu.h"

#include "engine/data/assets.h"
#include "engine/text/text.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::UI {

using GearSystem::Equipment;

static void ShowOn(Card& card, const Equipment& equipment) {
  using enum GearSystem::GearRarities;
  const auto rarity = EqualsIgnoringCase(equipment.Rarity, "epic")   ? Epic
                      : EqualsIgnoringCase(equipment.Rarity, "rare") ? Rare
                                                                     : Common;
  const bool hasIcon = assets->Exists(equipment.Icon);
  card.Show(assets->Find<Sprite>(hasIcon ? equipment.Icon : "icons/keystone"), rarity);
}

void EquipmentInfoPopup::Describe(TypeBuilder<EquipmentInfoPopup>& type) {
  type.Base<Menu>()
      .Field("Name", &EquipmentInfoPopup::Name_)
      .Field("Description", &EquipmentInfoPopup::Description_)
      .Field("Card", &EquipmentInfoPopup::Card_)
      .Operation("Hide", &EquipmentInfoPopup::Hide);
}
void EquipmentInfoPopup::Initialize(const Equipment& equipment) {
  Name_->SetText(equipment.Name);
  Description_->SetText(equipment.Description);
  ShowOn(*Card_, equipment);
}

void CharacterUpgradeMenu::Describe(TypeBuilder<CharacterUpgradeMenu>& type) {
  type.Base<Menu>()
      .Field("EquipmentList", &CharacterUpgradeMenu::EquipmentList_)
      .Field("InventoryArea", &CharacterUpgradeMenu::InventoryArea_)
      .Field("CardTemplate", &CharacterUpgradeMenu::CardTemplate_)
      .Field("EquipmentInfoPopup", &CharacterUpgradeMenu::EquipmentInfoPopup_);
}

void CharacterUpgradeMenu::OnStart() {
  Menu::OnStart();
  FillList<Card>(*InventoryArea_, *CardTemplate_, EquipmentList_, [this](Card& card, const Equipment& equipment) {
    ShowOn(card, equipment);
    PartOf<Button>(card.Owner()).Clicked.Add(this, [this, &equipment] { HandleEquipmentSelected(equipment); });
  });
}
void CharacterUpgradeMenu::HandleEquipmentSelected(const Equipment& equipment) {
  EquipmentInfoPopup_->Initialize(equipment);
  EquipmentInfoPopup_->Show();
}

}  // namespace Vantor::UI
