#pragma once
#include "engine/objects/component.h"
#include "framework/boot/scene_loader.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Switches from one scene to the next through a loading scene, which the player sees meanwhile.
class GameplaySceneLoader : public Component, public ISceneLoader {
 public:
  static void Describe(TypeBuilder<GameplaySceneLoader>& type);
  void CheckContent(const Reader& reader) const;

  void LoadAndActivateScene(std::string nextSceneName, bool unloadLoadingScene,
                            CompleteHandler completeHandler = {}) override;
  void LoadSceneAdditively(std::string sceneName, bool setAsActive, CompleteHandler completeHandler = {}) override;
  Routine UnloadLoadingScene() override { return UnloadScene(LoadingSceneName_); }
  Routine UnloadScene(std::string sceneName) override;
  bool IsLoading() const override { return currentLoad_.Running(); }

 protected:
  // What a game adds to a switch: Cover hides the old scene before it is unloaded, CleanUp removes what was shown over
  // it, and Uncover shows the new scene. Uncover is called after a failure, too.
  virtual Routine Cover() { co_return; }
  virtual Routine CleanUp() { co_return; }
  virtual Routine Uncover() { co_return; }
  virtual void BeginStep(const std::string& /*name*/) {}  // names the next step of a switch

 private:
  bool Refuses(const std::string& sceneName, const CompleteHandler& completeHandler) const;
  Routine Switch(std::string nextSceneName, bool unloadLoadingScene, CompleteHandler completeHandler);
  Routine Add(std::string sceneName, bool setAsActive, CompleteHandler completeHandler);

  std::string LoadingSceneName_;  // active while other scenes are unloaded and loaded
  RoutineHandle currentLoad_;
};

}  // namespace Ostrel::Nembra::GameCore
