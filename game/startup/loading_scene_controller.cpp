#include "game/startup/loading_scene_controller.h"

#include "engine/scenes/scenes.h"
#include "engine/text/text.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "framework/objects/part_of.h"

namespace Vantor::SceneManagement {

void LoadingSceneController::Describe(TypeBuilder<LoadingSceneController>& type) {
  type.Field("SceneHandler", &LoadingSceneController::SceneHandler_)
      .Field("RunnerScreen", &LoadingSceneController::RunnerScreen_)
      .Field("InitialLoadingScreen", &LoadingSceneController::InitialLoadingScreen_);
}

void LoadingSceneController::OnUpdate() {
  ChoosePicture();
  if (!standaloneLoadingUI_) standaloneLoadingUI_ = scenes->FindAny<UI::LoadingDisplay>();
  if (!standaloneLoadingUI_ || Trim(SceneHandler_->LoadingSceneAction).empty()) return;
  standaloneLoadingUI_->SetLoadingStepName("Scene Load Step: " + SceneHandler_->LoadingSceneAction);
  standaloneLoadingUI_->SetLoadingPercent(SceneHandler_->SceneLoadProgress);
}

Routine LoadingSceneController::FadeOut() {
  constexpr float Seconds = 0.3f;
  // Steep in the middle, because a slow blend would show the runner twice.
  co_await FadeTo(PartOf<CanvasGroup>(Owner()), 0, Seconds).SetEase(Ease::InOutQuart).SetUnscaled();
}

// Once the start picture has been shown, it stays until the scene changes, even if the start is over before.
void LoadingSceneController::ChoosePicture() {
  if (didShowFancyLoadingScreen_) return;
  didShowFancyLoadingScreen_ = UI::LoadingDisplay::ShowFancyLoadingScreen();
  InitialLoadingScreen_->SetActive(didShowFancyLoadingScreen_);
  RunnerScreen_->SetActive(!didShowFancyLoadingScreen_);
}

}  // namespace Vantor::SceneManagement
