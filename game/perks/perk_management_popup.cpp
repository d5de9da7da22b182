#include "game/perks/perk_management_popup.h"

#include "framework/objects/service_locator.h"
#include "game/perks/perks_meta_manager.h"
#include "game/ui/framework/ui_manager.h"

namespace Vantor::UI {

using Perks::PerksMetaManager;

void PerkManagementPopup::Describe(TypeBuilder<PerkManagementPopup>& type) {
  type.Base<UIView>()
      .Field("PerkCardPrefab", &PerkManagementPopup::PerkCardPrefab_)
      .Field("PerkCardParent", &PerkManagementPopup::PerkCardParent_);
}

Task<> PerkManagementPopup::ShowPerksPopup() {
  co_await Services().Resolve<UIManager>().LoadView(ViewId::PerkCardManagement);
}

void PerkManagementPopup::OnStart() { StartRoutine(Refresh()); }

Routine PerkManagementPopup::Refresh() {
  co_await PerksMetaManager::Instance().UpdateAvailablePerks();
  UpdateUI();
}

void PerkManagementPopup::UpdateUI() {
  PerkCardParent_->DestroyChildren();
  for (std::size_t i = 0; i < PerksMetaManager::Instance().InventoryPerks().size(); ++i) {
    const Perks::PerkWrapper& perk = PerksMetaManager::Instance().InventoryPerks()[i];
    PerkChoice::PerkOptionWidget& card = Instantiate(*PerkCardPrefab_, PerkCardParent_.Get());
    card.Initialize(std::make_shared<Perks::PerkDeckCard>(perk), [i, &card] {
      PerksMetaManager::Instance().InventoryPerks().at(i).Selected = card.Selected();
      PerksMetaManager::Instance().SaveDebugPerksSelectionToDisk();
    });
    card.SetSelected(perk.Selected);
  }
}

}  // namespace Vantor::UI
