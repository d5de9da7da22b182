#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "framework/menus/menu.h"
#include "samples/older/gear/gear.h"

namespace Vantor::UI {

// A popup that its opener closes.
class PopupOfOpener : public Menu {
 public:
  static void Describe(TypeBuilder<PopupOfOpener>& type);
  void OnStart() override;
  Event<> CloseButtonClicked;  // also raised by the back key

 private:
  void HandleShowCompleted() override { SetHasFocus(true); }
  void HandleHideStarted() override { SetHasFocus(false); }
  void OnBackPressed() override { CloseButtonClicked(); }

  Ref<Button> CloseButton_;
};

// For a list of Equipment.
class InventoryPopup final : public PopupOfOpener {
 public:
  static void Describe(TypeBuilder<InventoryPopup>& type) { type.Base<PopupOfOpener>(); }
};

// One piece of Equipment in such a list.
class InventoryWidget final : public Showable {
 public:
  static void Describe(TypeBuilder<InventoryWidget>& type);
  void Initialize(GearSystem::Equipment equipment);
  void SetIcon(Ref<Sprite> icon) { EquipmentIcon_->SetSprite(icon); }
  void SetBackground(Ref<Sprite> background) { RarityBackground_->SetSprite(background); }
  Event<const GearSystem::Equipment&> EquipmentSelected;

 private:
  Ref<Button> EquipmentButton_;
  Ref<Image> EquipmentIcon_, RarityBackground_;
  GearSystem::Equipment Equipment_;
};

}  // namespace Vantor::UI
