#include "game/startup/title_menu.h"

#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/hub/exploration_controller.h"
#include "game/run/flow/past_runs.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::Expo {

void TitleMenu::Describe(TypeBuilder<TitleMenu>& type) {
  type.Base<UIView>()
      .Field("StartButton", &TitleMenu::StartButton_)
      .Field("FirstRunTrackSystemConfiguration", &TitleMenu::FirstRunTrackSystemConfiguration_)
      .Field("FirstRunTrackOrchestratorConfiguration", &TitleMenu::FirstRunTrackOrchestratorConfiguration_)
      .Field("TimeToLeave", &TitleMenu::TimeToLeave_)
      .Field("Leaving", &TitleMenu::Leaving);
}

void TitleMenu::OnCreate() {
  UIView::OnCreate();
  StartButton_->Clicked.Add(this, &TitleMenu::HandleStartOnlineClicked);
}

void TitleMenu::OnStart() {
  UIView::OnStart();
  StartRoutine(LiftCurtain());
}

Routine TitleMenu::LiftCurtain() {
  ISceneLoader& loader = ServiceLocator::Current().SceneLoader();
  co_await Until([&loader] { return !loader.IsLoading(); });
  co_await loader.UnloadLoadingScene();
}

void TitleMenu::HandleStartOnlineClicked() { PostLogin(IsFirstRun()); }

// The hub is on the way to the first run, too: it tells the run which road that is.
void TitleMenu::PostLogin(bool goToFirstRun) {
  if (leave_.Running()) return;  // pressed twice
  if (goToFirstRun) {
    ExplorationController::TrackSystemConfigurationOverride = FirstRunTrackSystemConfiguration_;
    ExplorationController::TrackOrchestratorConfigurationOverride = FirstRunTrackOrchestratorConfiguration_;
  }
  StartRoutine(leave_, Leave());
  Leaving();
}

Routine TitleMenu::Leave() {
  ISceneLoader& loader = ServiceLocator::Current().SceneLoader();
  co_await RealSeconds(TimeToLeave_);
  co_await Until([&loader] { return !loader.IsLoading(); });
  loader.LoadAndActivateScene("ExplorationScoutMode", true);
}

}  // namespace Vantor::Expo
