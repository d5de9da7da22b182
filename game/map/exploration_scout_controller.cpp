/*
 * Turns requests for screens into calls of the UIManager. Popups are loaded by their ViewId and
 * closed by popping the stack of views, while leaving a page loads the hub again. A page gets its
 * buttons connected to this controller once it has loaded. While enabled, the controller also
 * listens to the airship events of GameState_, which switch the map's labels.
 */
#include "game/map/exploration_scout_controller.h"

#include "framework/objects/service_locator.h"
#include "game/ui/framework/page_with_ways.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor {

using UI::UIManager;
using UI::ViewId;

void ExplorationScoutController::Describe(TypeBuilder<ExplorationScoutController>& type) {
  using Self = ExplorationScoutController;
  type.Field("explorationGameLifetime", &Self::ExplorationGameLifetime_)
      .Field("GameState", &Self::GameState_)
      .Field("LabelsCanvas", &Self::LabelsCanvas_)
      .Operation("ToTalentsMenu", &Self::ToTalentsMenu)
      .Operation("BackFromTalentsMenu", &Self::BackFromTalentsMenu)
      .Operation("ToTalentMenuFromTalentPopup", &Self::ToTalentMenuFromTalentPopup)
      .Operation("ToGearMenu", &Self::ToGearMenu)
      .Operation("BackFromGearMenu", &Self::BackFromGearMenu)
      .Operation("BackToGearMenuFromGearPopup", &Self::BackToGearMenuFromGearPopup)
      .Operation("ToGearStats", &Self::ToGearStats)
      .Operation("BackToGearMenuFromStats", &Self::BackToGearMenuFromStats)
      .Operation("ToRunnerUpgrade", &Self::ToRunnerUpgrade)
      .Operation("BackGearFromRunnerUpgrade", &Self::BackGearFromRunnerUpgrade)
      .Operation("BackGearFromFusion", &Self::BackGearFromFusion)
      .Operation("BackToFusionMenuFromPopup", &Self::BackToFusionMenuFromPopup)
      .Operation("BackToFusionMenuFromDismantlePopup", &Self::BackToFusionMenuFromDismantlePopup)
      .Operation("ToggleLabels", &Self::ToggleLabels);
}

void ExplorationScoutController::OnCreate() {
  GameState_->SetCurrentGameState(GameState::CurrentGameStateEnum::OnExplorationScoutSceneLoaded);
}

void ExplorationScoutController::OnEnable() {
  // Both events call the same toggle, so the labels follow the airship only while the two
  // alternate. The same event twice in a row leaves the labels as they were.
  GameState_->OnAirshipEnabled.Add(this, &ExplorationScoutController::ToggleLabels);
  GameState_->OnAirshipDisabled.Add(this, &ExplorationScoutController::ToggleLabels);
}
// Undoes OnEnable. Handlers left from an earlier enabling would toggle a second time for each
// event and cancel the first.
void ExplorationScoutController::OnDisable() {
  GameState_->OnAirshipEnabled.RemoveOwner(this);
  GameState_->OnAirshipDisabled.RemoveOwner(this);
}

void ExplorationScoutController::ToggleLabels() {
  if (LabelsCanvas_) LabelsCanvas_->SetActive(!LabelsCanvas_->ActiveItself());
}

void ExplorationScoutController::Open(ViewId id, Fill fill) {
  Services().Resolve<UIManager>().LoadView(id, std::move(fill));
}

void ExplorationScoutController::OpenPage(ViewId id, void (ExplorationScoutController::*back)()) {
  // The view may arrive after this controller is gone, hence the Ref and the test of self.
  Open(id, [self = Ref(this), back](UI::UIView* view) {
    auto* const page = dynamic_cast<UI::PageWithWays*>(view);
    // The back handler marks a page that is already connected. Without this test, a page opened
    // twice would run its handlers twice for each press. A null view fails the cast and is left
    // alone.
    if (!self || !page || page->BackButtonClicked.Has(self.Get(), back)) return;
    page->BackButtonClicked.Add(self.Get(), back);
    page->PlayerUpgradeButtonClicked.Add(self.Get(), &ExplorationScoutController::ToRunnerUpgrade);
  });
}

void ExplorationScoutController::CloseDownTo(ViewId id) { Services().Resolve<UIManager>().PopDownTo(id, true); }

void ExplorationScoutController::BackToHub() {
  // SetupHubUI returns at once while it still holds the hub's view. Otherwise it loads the view
  // and connects the play buttons.
  Services().Resolve<UIManager>().LoadView(ViewId::MainHub, [self = Ref(this)](UI::UIView*) {
    if (self) self->ExplorationGameLifetime_->SetupHubUI();
  });
}

}  // namespace Vantor
