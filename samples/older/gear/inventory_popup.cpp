/*
 * Turns clicks into events for the owner of the popup or list: closing is only requested here, and
 * a list entry passes on the piece it was last initialized with.
 */
#include "samples/older/gear/inventory_popup.h"

namespace Vantor::UI {

void PopupOfOpener::Describe(TypeBuilder<PopupOfOpener>& type) {
  type.Base<Menu>().Field("CloseButton", &PopupOfOpener::CloseButton_);
}
void PopupOfOpener::OnStart() {
  Menu::OnStart();
  CloseButton_->Clicked.Add(this, [this] { CloseButtonClicked(); });
}

void InventoryWidget::Describe(TypeBuilder<InventoryWidget>& type) {
  type.Base<Showable>()
      .Field("EquipmentButton", &InventoryWidget::EquipmentButton_)
      .Field("EquipmentIcon", &InventoryWidget::EquipmentIcon_)
      .Field("RarityBackground", &InventoryWidget::RarityBackground_);
}
void InventoryWidget::Initialize(GearSystem::Equipment equipment) {
  Equipment_ = std::move(equipment);
  // An entry can be initialized again; without this, each further call would add a handler and one
  // click would raise EquipmentSelected several times.
  EquipmentButton_->Clicked.RemoveAll();
  EquipmentButton_->Clicked.Add(this, [this] { EquipmentSelected(Equipment_); });
}

}  // namespace Vantor::UI
