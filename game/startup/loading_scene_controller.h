#pragma once
#include "game/startup/loading_display.h"
#include "game/startup/scene_handler.h"

namespace Vantor::SceneManagement {

// Chooses the picture behind the loading view, and the view's text while scenes change.
class LoadingSceneController final : public Component {
 public:
  static void Describe(TypeBuilder<LoadingSceneController>& type);
  void OnUpdate() override;
  void OnDisable() override { didShowFancyLoadingScreen_ = false; }
  bool Initialized() const { return static_cast<bool>(standaloneLoadingUI_); }  // whether the loading view was found
  Routine FadeOut();  // uncovers the next scene gently

 private:
  void ChoosePicture();

  Ref<SceneManagement::SceneHandler> SceneHandler_;
  Ref<SceneObject> RunnerScreen_;  // shown between two scenes
  Ref<SceneObject> InitialLoadingScreen_;  // shown at the start of the game
  Ref<UI::LoadingDisplay> standaloneLoadingUI_;
  bool didShowFancyLoadingScreen_ = false;
};

}  // namespace Vantor::SceneManagement
