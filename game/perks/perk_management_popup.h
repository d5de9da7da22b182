#pragma once
#include "engine/routines/task.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// A popup for developers that selects which of the player's perks get into the deck of the next run. All are selected
// again when the perks are loaded anew, as for the run after that.
class PerkManagementPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<PerkManagementPopup>& type);
  static Task<> ShowPerksPopup();

  void OnStart() override;

 private:
  Routine Refresh();
  void UpdateUI();

  Ref<PerkChoice::PerkOptionWidget> PerkCardPrefab_;
  Ref<SceneObject> PerkCardParent_;
};

}  // namespace Vantor::UI
