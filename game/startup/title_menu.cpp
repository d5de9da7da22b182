#include "game/startup/title_menu.h"

#include "engine/log/log.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"

namespace Vantor::Expo {

void TitleMenu::Describe(TypeBuilder<TitleMenu>& type) {
  type.Base<UIView>()
      .Field("StartButton", &TitleMenu::StartButton_)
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

void TitleMenu::HandleStartOnlineClicked() { PostLogin(false); }

void TitleMenu::PostLogin(bool) {
  if (leave_.Running()) return;  // pressed twice
  Leaving();
  StartRoutine(leave_, Leave());
}

Routine TitleMenu::Leave() {
  ISceneLoader& loader = ServiceLocator::Current().SceneLoader();
  co_await RealSeconds(TimeToLeave_);
  co_await Until([&loader] { return !loader.IsLoading(); });
  loader.LoadAndActivateScene("ExplorationScoutMode", true);
}

}  // namespace Vantor::Expo
