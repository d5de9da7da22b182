#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::SceneManagement {

// The progress of the current change of scenes, for the loading view. Events in data can also change scenes with it,
// without the loading view: {"target": "session/scene_handler", "call": "LoadSceneAdditive", "with": "Stage"}
class SceneHandler final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SceneHandler>& type);
  void OnLoad() override;

  std::string LoadingSceneAction;  // empty: no text is shown
  float SceneLoadProgress = 0;  // 0 to 1

  Task<> LoadScene(std::string name);  // unloads all others
  Task<> LoadSceneAdditive(std::string name);
  Task<> UnloadScene(std::string name);
  // Both count only scenes that these calls have loaded.
  int GetSceneCount() const { return static_cast<int>(loadedScenes_.size()); }
  std::string LastLoadedSceneName;

 private:
  Task<> Await(std::string name, Task<> loading);

  std::vector<std::string> loadedScenes_;
};

}  // namespace Vantor::SceneManagement
