#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "engine/ui/scroll_view.h"
#include "game/powers/power.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

// Shows the powers that the runner carries: his perks in a list that scrolls, or his traits in two rows.
class ActivePowersInRun final : public Component {
 public:
  static void Describe(TypeBuilder<ActivePowersInRun>& type);

  // Hides this object if there is no power to show. Returns the names, separated by commas.
  std::string Initialize(const std::vector<std::shared_ptr<Power>>& powers, UI_Tooltip* tooltip);
  void OnLateUpdate() override;

 private:
  Ref<ScrollView> PerkScrollRect_;  // the list of perks; null if this object shows traits
  Ref<SceneObject> Content_;  // holds the icons, which are copies of its first child
  Ref<SceneObject> SecondaryContent_;  // second row, for traits from the runner's sixth power on
  Ref<SceneObject> PerkArrows_;  // visible while the list is too long for its window
};

}  // namespace Vantor::UI
