#pragma once
#include "engine/objects/scene_object.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

// How the game finds its backend when it starts.
namespace Vantor {

// Signs the player in. What goes wrong is told to him; the game starts without a backend, too.
class InitializeBackendManagerBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeBackendManagerBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> BackendManagerPrefab_;  // carries the BackendManager and the GameCoordinator
};

// Fetches the live flags that the game reads. When that fails, those of the last start hold.
class FetchSatoriFlagsBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<FetchSatoriFlagsBootStep>& type);
  Routine Run() override;

 private:
  std::vector<std::string> FlagsToFetch_;
};

}  // namespace Vantor
