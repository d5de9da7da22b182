#pragma once
#include <functional>
#include <string>

#include "engine/routines/routine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Changes the scenes, one load at a time.
class ISceneLoader {
 public:
  // The text is the reason of a failure. After a success it names the scene that was added, or nothing after a switch.
  using CompleteHandler = std::function<void(bool success, const std::string& text)>;

  virtual void LoadAndActivateScene(std::string nextSceneName, bool unloadLoadingScene,
                                    CompleteHandler completeHandler = {}) = 0;
  virtual void LoadSceneAdditively(std::string sceneName, bool setAsActive, CompleteHandler completeHandler = {}) = 0;
  virtual Routine UnloadLoadingScene() = 0;
  virtual Routine UnloadScene(std::string sceneName) = 0;  // ends at once when it is not loaded
  virtual bool IsLoading() const = 0;

 protected:
  ~ISceneLoader() = default;
};

}  // namespace Ostrel::Nembra::GameCore
