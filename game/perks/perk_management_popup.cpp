/*
 * Shows the player's perks as cards and saves which of them are selected. OnStart waits until
 * PerksMetaManager has updated its perks, then UpdateUI fills the list with a card for each. The
 * manager's list holds the selection; a card's callback copies its state there and then saves it.
 */
#include "game/perks/perk_management_popup.h"

#include <ranges>

#include "framework/objects/service_locator.h"
#include "game/perks/perks_meta_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/fill_list.h"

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
  const auto places = std::views::iota(std::size_t{0}, PerksMetaManager::Instance().InventoryPerks().size());
  const auto fill = [](PerkChoice::PerkOptionWidget& card, std::size_t i) {
    const Perks::PerkWrapper& perk = PerksMetaManager::Instance().InventoryPerks()[i];
    // The callback runs later, when a reference to the perk might no longer be valid, so it keeps
    // the index and looks the perk up again. If the list has become shorter, at() throws instead
    // of reading past the end.
    card.Initialize(std::make_shared<Perks::PerkDeckCard>(perk), [i, &card] {
      PerksMetaManager::Instance().InventoryPerks().at(i).Selected = card.Selected();
      PerksMetaManager::Instance().SaveDebugPerksSelectionToDisk();
    });
    card.SetSelected(perk.Selected);
    card.ShowWhatIsMissing();
  };
  FillList<PerkChoice::PerkOptionWidget>(*PerkCardParent_, PerkCardPrefab_->Owner(), places, fill);
}

}  // namespace Vantor::UI
