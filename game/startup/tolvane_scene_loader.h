#pragma once
#include "framework/boot/gameplay_scene_loader.h"
#include "game/startup/scene_handler.h"

namespace Vantor::SceneManagement {

// Changes the game's scenes behind the loading view.
class TolvaneSceneLoader final : public GameplaySceneLoader {
 public:
  static void Describe(TypeBuilder<TolvaneSceneLoader>& type);

  // Whoever waits hears the name of the new scene. Where nobody waits, the player hears why it does not come.
  void LoadAndActivateScene(std::string nextSceneName, bool unloadLoadingScene,
                            CompleteHandler completeHandler = {}) override;
  // Nobody hears of a scene that is loaded already.
  void LoadSceneAdditively(std::string sceneName, bool setAsActive, CompleteHandler completeHandler = {}) override;

 protected:
  Routine Cover() override;
  Routine CleanUp() override;
  Routine Uncover() override;
  void BeginStep(const std::string& name) override;

 private:
  Routine OfferToTryAgain(std::string sceneName, bool unloadLoadingScene, std::string problem);

  static constexpr int LOADING_STEP_COUNT = 6;

  Ref<SceneHandler> SceneHandler_;  // hears of each step
  int loadingStep_ = 0;  // steps begun in this switch
};

}  // namespace Vantor::SceneManagement
