#pragma once
#include "framework/boot/gameplay_scene_loader.h"
#include "game/startup/scene_handler.h"

namespace Vantor::SceneManagement {

// Changes scenes behind the loading view.
class TolvaneSceneLoader final : public GameplaySceneLoader {
 public:
  static void Describe(TypeBuilder<TolvaneSceneLoader>& type);

  // The handler receives the name of the new scene. Without a handler, an error is shown to the player, who can try
  // again.
  void LoadAndActivateScene(std::string nextSceneName, bool unloadLoadingScene,
                            CompleteHandler completeHandler = {}) override;
  // Does nothing, and does not call the handler, if the scene is loaded already.
  void LoadSceneAdditively(std::string sceneName, bool setAsActive, CompleteHandler completeHandler = {}) override;

 protected:
  Routine Cover() override;
  Routine CleanUp() override;
  Routine Uncover() override;
  void BeginStep(const std::string& name) override;

 private:
  Routine OfferToTryAgain(std::string sceneName, bool unloadLoadingScene, std::string problem);

  static constexpr int LOADING_STEP_COUNT = 6;

  Ref<SceneHandler> SceneHandler_;  // shows the current step
  int loadingStep_ = 0;  // number of steps since the change has begun
};

}  // namespace Vantor::SceneManagement
