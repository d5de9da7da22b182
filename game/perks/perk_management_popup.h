#pragma once
#include "engine/routines/task.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// For developers: which of the player's perks come into the decks of runs. A touch on a card decides, and it is kept.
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
