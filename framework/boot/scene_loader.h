#pragma once
#include <functional>
#include <string>

#include "engine/routines/routine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Changes scenes. Only one load runs at a time.
class ISceneLoader {
 public:
  // After a failure `text` is the reason. After a success it is the name of the added scene, or empty after a switch.
  using CompleteHandler = std::function<void(bool success, const std::string& text)>;

  virtual void LoadAndActivateScene(std::string nextSceneName, bool unloadLoadingScene,
                                    CompleteHandler completeHandler = {}) = 0;
  virtual void LoadSceneAdditively(std::string sceneName, bool setAsActive, CompleteHandler completeHandler = {}) = 0;
  virtual Routine UnloadLoadingScene() = 0;
  virtual Routine UnloadScene(std::string sceneName) = 0;  // does nothing when the scene is not loaded
  virtual bool IsLoading() const = 0;

 protected:
  ~ISceneLoader() = default;
};

}  // namespace Ostrel::Nembra::GameCore
