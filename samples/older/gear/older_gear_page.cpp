/*
 * Lets pieces of gear be tried out, with the results kept in the widgets. OnStart fills the list
 * and chooses the first piece; a click hands another to Choose, which keeps it in chosen_ and
 * updates the stat displays. LevelUp and Fuse work on chosen_, TakeApart does not.
 */
#include "samples/older/gear/older_gear_page.h"

#include "game/ui/widgets/fill_list.h"

namespace samples {

using namespace engine;
using namespace Vantor::GearSystem;

void OlderGearPage::Describe(TypeBuilder<OlderGearPage>& type) {
  type.Field("Equipment", &OlderGearPage::equipment_)
      .Field("Pieces", &OlderGearPage::pieces_)
      .Field("Rewards", &OlderGearPage::rewards_)
      .Field("Pattern", &OlderGearPage::pattern_)
      .Field("Stat", &OlderGearPage::stat_)
      .Field("Now", &OlderGearPage::now_)
      .Field("Next", &OlderGearPage::next_)
      .Field("Both", &OlderGearPage::both_)
      .Field("Fused", &OlderGearPage::fused_)
      .Field("Place", &OlderGearPage::place_)
      .Operation("LevelUp", &OlderGearPage::LevelUp)
      .Operation("Fuse", &OlderGearPage::Fuse)
      .Operation("TakeApart", &OlderGearPage::TakeApart);
}

void OlderGearPage::OnStart() {
  place_->RemoveGear();
  const std::vector<Gear>& pieces = equipment_->CurrentGear();
  Vantor::UI::FillList<Widget>(*pieces_, *pattern_, pieces, [this](Widget& widget, const Gear& gear) {
    widget.Setup(*equipment_->GearTable().GetGearById(gear.ID), gear);
    widget.Clicked.Add(this, &OlderGearPage::Choose);
    // Setup comes first, because Choose reads the gear data of the widget.
    if (!chosen_) Choose(widget);
  });
}

void OlderGearPage::Choose(Widget& widget) {
  chosen_ = &widget;
  // With three level values highest is 3: level 2 is followed by 3, and level 3 stays at min(4, 3)
  // = 3.
  const int level = widget.GearData().Level, highest = static_cast<int>(stat_.LevelValues.size());
  now_->SetStatInfo(stat_, level, false);
  next_->SetStatInfo(stat_, std::min(level + 1, highest), true);
  both_->SetStatInfo(stat_, level, level == highest, widget.GearData().IsAcquired);
  fused_->Setup(stat_.Name, stat_.GetValue(level), stat_.GetValue(highest));
}

void OlderGearPage::LevelUp() {
  // Only this copy and the widget are raised; the gear in equipment_ is not written here.
  Gear gear = chosen_->GearData();
  if (gear.Level == static_cast<int>(stat_.LevelValues.size())) return;
  ++gear.Level;
  chosen_->Setup(*chosen_->AttachedGear(), gear);
  chosen_->StartLevelUpAnim();
  // Choose stops the animation of now_, so the new one has to start after it.
  Choose(*chosen_);
  now_->StartLevelUpAnim(gear.Level);
}

void OlderGearPage::Fuse() {
  if (place_->AttachedGear()) {
    place_->RemoveGear();
    chosen_->PlayGearImagePositionAnimInverse();
  } else {
    chosen_->PlayGearImagePositionAnim({0, 24}, place_->Owner(), [this] {
      // The slot counts as empty until this callback has filled it.
      place_->Setup(*chosen_->AttachedGear(), chosen_->GearData(), Widget::Fusion::Chosen);
    });
  }
}

void OlderGearPage::TakeApart() {
  // Shows the first entry whichever piece is chosen, so the list must not be empty.
  const auto& table = equipment_->GearTable().Settings().DismantleRewardsList();
  Vantor::UI::FillList<Widget>(*rewards_, *pattern_, table.front().Rewards,
                               [](Widget& widget, const auto& reward) { widget.SetupReward(*reward); });
}

}  // namespace samples
