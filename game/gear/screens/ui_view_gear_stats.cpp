/*
 * Fills a list with one info panel for each piece of gear that the current runner wears. The list
 * is built anew whenever the view starts to show.
 */
#include "game/gear/screens/ui_view_gear_stats.h"

#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_helper.h"
#include "game/gear/screens/large_gear_info_panel.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::UI {

void UIViewGearStats::Describe(TypeBuilder<UIViewGearStats>& type) {
  type.Base<UIView>().Field("Gear", &UIViewGearStats::Gear_).Field("GearTemplate", &UIViewGearStats::GearTemplate_);
}

void UIViewGearStats::HandleShowStarted() {
  UIView::HandleShowStarted();
  const auto runner = VNTPlayerData::Instance()->GetCurrentRunnerInfo().value_or(Characters::CharacterInstance());
  std::vector<ItemPtr> worn = GearSystem::GearHelper::GetAllEquippedGear(runner);
  // With nothing worn, one null entry keeps the list at a single row, whose panel then gets null
  // as its gear.
  if (worn.empty()) worn.push_back(nullptr);
  FillList<LargeGearInfoPanel>(*Gear_, *GearTemplate_, worn,
                               [](LargeGearInfoPanel& row, const ItemPtr& gear) { row.SetData(gear); });
}

}  // namespace Vantor::UI
