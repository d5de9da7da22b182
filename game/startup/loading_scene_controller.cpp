#include "game/startup/loading_scene_controller.h"

#include "engine/scenes/scenes.h"

namespace Vantor::SceneManagement {

void LoadingSceneController::Describe(TypeBuilder<LoadingSceneController>& type) {
  type.Field("SceneHandler", &LoadingSceneController::SceneHandler_)
      .Field("RunnerScreen", &LoadingSceneController::RunnerScreen_)
      .Field("InitialLoadingScreen", &LoadingSceneController::InitialLoadingScreen_);
}

void LoadingSceneController::OnUpdate() {
  ChoosePicture();
  if (!standaloneLoadingUI_) standaloneLoadingUI_ = scenes->FindAny<UI::LoadingDisplay>();
  if (!standaloneLoadingUI_ || SceneHandler_->LoadingSceneAction.empty()) return;
  standaloneLoadingUI_->SetLoadingStepName("Scene Load Step: " + SceneHandler_->LoadingSceneAction);
  standaloneLoadingUI_->SetLoadingPercent(SceneHandler_->SceneLoadProgress);
}

// The first picture stays to the end of the start, also when the game is ready before the scene has changed.
void LoadingSceneController::ChoosePicture() {
  if (didShowFancyLoadingScreen_) return;
  didShowFancyLoadingScreen_ = UI::LoadingDisplay::ShowFancyLoadingScreen();
  InitialLoadingScreen_->SetActive(didShowFancyLoadingScreen_);
  RunnerScreen_->SetActive(!didShowFancyLoadingScreen_);
}

}  // namespace Vantor::SceneManagement
