/*
 * Loads the popup through the UIManager and fills it from the load callback, since the container
 * and the widget template belong to the loaded popup. Each reward is then handed to a widget made
 * from that template.
 */
#include "samples/older/gear/dismantle_result_popup.h"

#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/fill_list.h"
#include "samples/older/gear/legacy_gear_widget.h"

namespace Vantor::GearSystem {

void UI_Popup_DismantleResult::Describe(TypeBuilder<UI_Popup_DismantleResult>& type) {
  type.Base<UIView>()
      .Field("RewardsContainer", &UI_Popup_DismantleResult::RewardsContainer_)
      .Field("WidgetTemplate", &UI_Popup_DismantleResult::WidgetTemplate_);
}

void UI_Popup_DismantleResult::ShowResult(const std::vector<std::unique_ptr<RewardsSystem::Reward>>& rewards) {
  // Rewards are dereferenced without a check, so the list must not contain null pointers.
  UI::FillList<LegacyGearWidgetSetup>(
      *RewardsContainer_, *WidgetTemplate_, rewards,
      [](LegacyGearWidgetSetup& widget, const auto& reward) { widget.SetupReward(*reward); });
}

void ToGearDismantleResultPopUp(const std::vector<std::unique_ptr<RewardsSystem::Reward>>& rewards) {
  // The callback captures the list by reference and makes no copy of it.
  Services().Resolve<UI::UIManager>().Load<UI_Popup_DismantleResult>(
      UI::ViewId::GearDismantleResultPopup, [&rewards](UI_Popup_DismantleResult& popup) { popup.ShowResult(rewards); });
}

}  // namespace Vantor::GearSystem
