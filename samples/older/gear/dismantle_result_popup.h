#pragma once
#include "game/ui/framework/ui_view.h"
#include "samples/older/gear/reward.h"

namespace Vantor::GearSystem {

// Shows the rewards for dismantling a piece of older gear.
class UI_Popup_DismantleResult final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_Popup_DismantleResult>& type);
  void ShowResult(const std::vector<std::unique_ptr<RewardsSystem::Reward>>& rewards);

 private:
  Ref<SceneObject> RewardsContainer_, WidgetTemplate_;
};

// Opens the popup. The rewards must exist until it has loaded, as those of an asset do.
void ToGearDismantleResultPopUp(const std::vector<std::unique_ptr<RewardsSystem::Reward>>& rewards);

}  // namespace Vantor::GearSystem
