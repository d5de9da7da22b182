#include "game/map/exploration_scout_controller.h"

#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor {

using UI::UIManager;
using UI::ViewId;

void ExplorationScoutController::Describe(TypeBuilder<ExplorationScoutController>& type) {
  type.Field("explorationGameLifetime", &ExplorationScoutController::ExplorationGameLifetime_)
      .Field("GameState", &ExplorationScoutController::GameState_)
      .Field("LabelsCanvas", &ExplorationScoutController::LabelsCanvas_)
      .Operation("ToTalentsMenu", &ExplorationScoutController::ToTalentsMenu)
      .Operation("ToGearMenu", &ExplorationScoutController::ToGearMenu);
}

void ExplorationScoutController::OnCreate() {
  GameState_->SetCurrentGameState(GameState::CurrentGameStateEnum::OnExplorationScoutSceneLoaded);
}

void ExplorationScoutController::OnEnable() {
  GameState_->OnAirshipEnabled.Add(this, &ExplorationScoutController::ToggleLabels);
  GameState_->OnAirshipDisabled.Add(this, &ExplorationScoutController::ToggleLabels);
}
void ExplorationScoutController::OnDisable() {
  GameState_->OnAirshipEnabled.RemoveOwner(this);
  GameState_->OnAirshipDisabled.RemoveOwner(this);
}

void ExplorationScoutController::ToggleLabels() {
  if (LabelsCanvas_) LabelsCanvas_->SetActive(!LabelsCanvas_->ActiveItself());
}

void ExplorationScoutController::Open(ViewId id) { Services().Resolve<UIManager>().LoadView(id); }
void ExplorationScoutController::CloseDownTo(ViewId id) { Services().Resolve<UIManager>().PopDownTo(id, true); }

void ExplorationScoutController::BackToHub() {
  Services().Resolve<UIManager>().LoadView(ViewId::MainHub, [self = Ref(this)](UI::UIView*) {
    if (self) self->ExplorationGameLifetime_->SetupHubUI();
  });
}

}  // namespace Vantor
