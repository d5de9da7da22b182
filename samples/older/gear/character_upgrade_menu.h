#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/gear/card.h"
#include "samples/older/gear/inventory_popup.h"

namespace Vantor::UI {

// Shows the details of one piece of Equipment, the oldest kind of gear.
class EquipmentInfoPopup final : public PopupOfOpener {
 public:
  static void Describe(TypeBuilder<EquipmentInfoPopup>& type);
  void Initialize(const GearSystem::Equipment& equipment);
  Colour GetColorForRarity(const std::string& rarity) const;
  void SetEquipmentIcon(const Ref<Sprite>& icon) { EquipmentIcon_->SetSprite(icon); }
  void SetRarityBackground(const Ref<Sprite>& background) { RarityBackground_->SetSprite(background); }

 private:
  Ref<Label> Name_, Description_, Rarity_;
  Ref<Image> NameBackground_, EquipmentIcon_, RarityBackground_;
  Colour RarityCommonColor_, RarityRareColor_, RarityEpicColor_;
};

// Lists all Equipment as cards, and shows the details of the one that is pressed.
class CharacterUpgradeMenu final : public Menu {
 public:
  static void Describe(TypeBuilder<CharacterUpgradeMenu>& type);
  void OnStart() override;

  Event<> CloseTab;  // raised by the back key
  void EquipmentCloseButtonClicked();
  static Ref<Sprite> GetIconForEquipment(const std::string& equipmentIcon);
  Ref<Sprite> GetBackgroundForRarity(const std::string& rarity) const;

 private:
  void HandleShowCompleted() override { SetHasFocus(true); }
  void HandleHideStarted() override;
  void OnBackPressed() override { CloseTab(); }
  void HandleEquipmentSelected(const GearSystem::Equipment& equipment);

  std::vector<GearSystem::Equipment> EquipmentList_;
  Ref<GearSystem::GearSettings> Rarities_;
  Ref<SceneObject> InventoryArea_, CardTemplate_;
  Ref<Menu> EquipmentInfoPopupAsset_;  // template of the popup
  Ref<EquipmentInfoPopup> EquipmentInfoPopup_;  // null until the first press, or if the template is another menu
};

}  // namespace Vantor::UI
