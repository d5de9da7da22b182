/*
 * Replaces or adds scenes in a routine whose handle, currentLoad_, is what IsLoading looks at.
 * Both kinds of load ask Refuses first and then start Switch or Add. Switch makes the loading
 * scene active, unloads the old scene and loads the next; an exception on the way becomes a text
 * for the handler.
 */
#include "framework/boot/gameplay_scene_loader.h"

#include "engine/log/log.h"
#include "engine/loop/engine.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "framework/debug/validation_utilities.h"

namespace Ostrel::Nembra::GameCore {

void GameplaySceneLoader::Describe(TypeBuilder<GameplaySceneLoader>& type) {
  type.Field("LoadingSceneName", &GameplaySceneLoader::LoadingSceneName_);
}

void GameplaySceneLoader::CheckContent(const Reader& reader) const {
  std::string message;
  if (!ValidationUtilities::ValidateSceneName(LoadingSceneName_, message))
    reader.Inside("LoadingSceneName").Complain(message);
}

// While a load is running, the handler is called at once, inside the caller's own call, and the
// running load goes on undisturbed.
bool GameplaySceneLoader::Refuses(const std::string& sceneName, const CompleteHandler& completeHandler) const {
  if (!IsLoading()) return false;
  if (completeHandler) {
    completeHandler(false, Format("Failed to load {0} because another scene is already being loaded", sceneName));
  }
  return true;
}

void GameplaySceneLoader::LoadAndActivateScene(std::string nextSceneName, bool unloadLoadingScene,
                                               CompleteHandler completeHandler) {
  if (Refuses(nextSceneName, completeHandler)) return;
  // Switch takes its arguments by value because it goes on after this call has returned, when
  // references to them would dangle.
  StartRoutine(currentLoad_, Switch(std::move(nextSceneName), unloadLoadingScene, std::move(completeHandler)));
}

void GameplaySceneLoader::LoadSceneAdditively(std::string sceneName, bool setAsActive,
                                              CompleteHandler completeHandler) {
  if (Refuses(sceneName, completeHandler)) return;
  StartRoutine(currentLoad_, Add(std::move(sceneName), setAsActive, std::move(completeHandler)));
}

Routine GameplaySceneLoader::Switch(std::string nextSceneName, bool unloadLoadingScene,
                                    CompleteHandler completeHandler) {
  std::string failure;
  // A copy, because the name is still needed after its scene has been unloaded, to bring that
  // scene back on failure.
  const std::string nameBefore = scenes->Active().Name();
  // The scene that this loader belongs to must stay.
  const bool stays = &scenes->Active() == Owner().Scene() || nameBefore == LoadingSceneName_;
  try {
    for (const std::string& needed : {LoadingSceneName_, nextSceneName}) {  // checked before anything is unloaded
      if (!scenes->Exists(needed)) throw NotFound(Format("There is no scene \"{0}\".", needed));
    }
    co_await Cover();
    BeginStep("Loading " + LoadingSceneName_);
    if (!scenes->IsLoaded(LoadingSceneName_)) co_await scenes->LoadAdditively(LoadingSceneName_);
    scenes->SetActive(LoadingSceneName_);
    if (!stays) {
      BeginStep("Unloading Previous Game Scene");
      co_await UnloadScene(nameBefore);
    }
    BeginStep("Cleaning Up UI");
    co_await CleanUp();
    // A scene that was loaded beside the old one is loaded anew.
    if (nextSceneName != Owner().Scene()->Name()) co_await UnloadScene(nextSceneName);
    BeginStep("Loading " + nextSceneName);
    // The loader's own scene was not unloaded above. If it is the next scene, the load is skipped
    // and SetActive below is enough.
    if (!scenes->IsLoaded(nextSceneName)) co_await scenes->LoadAndActivate(nextSceneName);
    Log("[MemoryAuditor] UnloadUnusedAssets() called");
    Engine::GiveBackMemory();
    scenes->SetActive(nextSceneName);
    BeginStep("Unloading Up " + LoadingSceneName_);
    if (unloadLoadingScene) co_await UnloadLoadingScene();
  } catch (const std::exception& error) {
    // C++ allows no co_await inside a catch block, so only the text is kept here and the way back
    // follows after it.
    failure = error.what();
  }
  // Back to the former scene, so that the player is not stuck in the loading scene.
  if (!failure.empty() && nameBefore != LoadingSceneName_) {
    // For an unknown scene name nothing has been unloaded yet, so the former scene only becomes
    // active again. If the next scene fails to load, the former one may be gone and is loaded
    // anew.
    if (!scenes->IsLoaded(nameBefore)) co_await scenes->LoadAdditively(nameBefore);
    scenes->SetActive(nameBefore);
    co_await UnloadLoadingScene();
  }
  co_await Uncover();
  if (completeHandler) completeHandler(failure.empty(), failure);
}

// Unlike Switch, this unloads nothing, so after a failure there is no former scene to bring back
// and the handler only gets the reason.
Routine GameplaySceneLoader::Add(std::string sceneName, bool setAsActive, CompleteHandler completeHandler) {
  std::string failure;
  try {
    if (!scenes->IsLoaded(sceneName)) {
      co_await (setAsActive ? scenes->LoadAndActivate(sceneName) : scenes->LoadAdditively(sceneName));
      if (setAsActive) scenes->SetActive(sceneName);
    }
  } catch (const std::exception& error) {
    failure = error.what();
  }
  if (completeHandler) completeHandler(failure.empty(), failure.empty() ? sceneName : failure);
}

Routine GameplaySceneLoader::UnloadScene(std::string sceneName) {
  if (scenes->IsLoaded(sceneName)) co_await scenes->Unload(sceneName);
}

}  // namespace Ostrel::Nembra::GameCore
