#pragma once
#include "game/startup/loading_display.h"
#include "game/startup/scene_handler.h"

namespace Vantor::SceneManagement {

// The picture behind the loading view, and what that view says while scenes change.
class LoadingSceneController final : public Component {
 public:
  static void Describe(TypeBuilder<LoadingSceneController>& type);
  void OnUpdate() override;
  void OnDisable() override { didShowFancyLoadingScreen_ = false; }

 private:
  void ChoosePicture();

  Ref<SceneManagement::SceneHandler> SceneHandler_;
  Ref<SceneObject> RunnerScreen_;  // the picture between two scenes
  Ref<SceneObject> InitialLoadingScreen_;  // and the one at the start of the game
  Ref<UI::LoadingDisplay> standaloneLoadingUI_;
  bool didShowFancyLoadingScreen_ = false;
};

}  // namespace Vantor::SceneManagement
