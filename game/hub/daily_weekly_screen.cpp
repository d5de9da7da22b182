/*
 * Shows the objectives set up in the screen's data and switches their sections when one is
 * claimed. Closing goes through CloseOpenPopups, which the close button also calls.
 */
#include "game/hub/daily_weekly_screen.h"

#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"

namespace Vantor::UI {

void UI_DailyWeeklyScreen::ObjectiveStructure::Describe(TypeBuilder<ObjectiveStructure>& type) {
  type.Field("ActiveSection", &ObjectiveStructure::ActiveSection)
      .Field("FillBar", &ObjectiveStructure::FillBar)
      .Field("ObjectiveIcon", &ObjectiveStructure::ObjectiveIcon)
      .Field("ChestIcon", &ObjectiveStructure::ChestIcon)
      .Field("BarText", &ObjectiveStructure::BarText)
      .Field("ObjectiveDescription", &ObjectiveStructure::ObjectiveDescription)
      .Field("ClaimedSection", &ObjectiveStructure::ClaimedSection)
      .Field("LockedSection", &ObjectiveStructure::LockedSection)
      .Field("ClaimSection", &ObjectiveStructure::ClaimSection)
      .Field("ClaimButton", &ObjectiveStructure::ClaimButton);
}
void UI_DailyWeeklyScreen::Describe(TypeBuilder<UI_DailyWeeklyScreen>& type) {
  type.Base<UIView>()
      .Field("ObjectiveStructures", &UI_DailyWeeklyScreen::ObjectiveStructures_)
      .Field("CloseButton", &UI_DailyWeeklyScreen::CloseButton_)
      .Field("CloseButtonClicked", &UI_DailyWeeklyScreen::CloseButtonClicked)
      .Operation("ClaimObjective", &UI_DailyWeeklyScreen::ClaimObjective);
}

void UI_DailyWeeklyScreen::OnCreate() {
  // The base class sets itself up before this screen adds its own handler.
  UIView::OnCreate();
  if (CloseButton_) CloseButton_->Clicked.Add(this, &UI_DailyWeeklyScreen::CloseOpenPopups);
}

void UI_DailyWeeklyScreen::ClaimObjective(int objective) {
  // An index outside the list throws std::out_of_range. So does a negative one, because the cast
  // turns -1 into a huge number.
  const ObjectiveStructure& claimed = ObjectiveStructures_.at(static_cast<std::size_t>(objective));
  // Only the display changes: nothing is stored or paid here, and a second claim leaves the same
  // picture.
  claimed.ClaimSection->SetActive(false);
  claimed.ClaimedSection->SetActive(true);
}

void UI_DailyWeeklyScreen::CloseOpenPopups() {
  // Listeners are told first, while the overlay views are still stacked.
  CloseButtonClicked();
  Services().Resolve<UIManager>().UnstackOverlayViews();
}

}  // namespace Vantor::UI
