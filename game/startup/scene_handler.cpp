/*
 * Loads and unloads scenes by name and notes the running load, so that a view can show it. Both
 * ways of loading go through Await, which alone sets the texts and adds to the list.
 */
#include "game/startup/scene_handler.h"

#include "engine/scenes/scenes.h"

namespace Vantor::SceneManagement {

void SceneHandler::Describe(TypeBuilder<SceneHandler>& type) {
  type.Operation("LoadScene", &SceneHandler::LoadScene)
      .Operation("LoadSceneAdditive", &SceneHandler::LoadSceneAdditive)
      .Operation("UnloadScene", &SceneHandler::UnloadScene);
}

void SceneHandler::OnLoad() {
  LoadingSceneAction.clear();
  LastLoadedSceneName.clear();
}

Task<> SceneHandler::LoadScene(std::string name) {
  loadedScenes_.clear();
  return Await(name, scenes->Load(name));
}

Task<> SceneHandler::LoadSceneAdditive(std::string name) { return Await(name, scenes->LoadAdditively(name)); }

Task<> SceneHandler::Await(std::string name, Task<> loading) {
  LoadingSceneAction = name;
  try {
    co_await loading;
  } catch (...) {
    // A failed load must not leave its name on the screen. The list and the last loaded name stay
    // unchanged.
    LoadingSceneAction.clear();
    throw;
  }
  LoadingSceneAction.clear();
  LastLoadedSceneName = name;
  loadedScenes_.push_back(std::move(name));
}

Task<> SceneHandler::UnloadScene(std::string name) {
  // Removes every entry with this name, before the unloading has finished.
  std::erase(loadedScenes_, name);
  return scenes->Unload(std::move(name));
}

}  // namespace Vantor::SceneManagement
