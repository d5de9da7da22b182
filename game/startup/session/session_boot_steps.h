#pragma once
#include "engine/objects/scene_object.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"
#include "game/scriptable_object_with_persistent_data.h"

// Boot steps that connect the game to its backend and load the player's records.
namespace Vantor {

// Waits until the backend can be reached.
class PromptForInternetConnectionBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Signs the player in. From then on the sign-in's questions and errors are shown to him, also later in the game.
class InitializeBackendManagerBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeBackendManagerBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> BackendManagerPrefab_;  // with a BackendManager and a GameCoordinator
};

// Signs in at the platform's app services in the background.
class InitializeTolvaneFirebaseBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Fetches the live flags that the game reads. If that fails, the flags of the last start are used, and the service is
// asked again for those that are missing.
class FetchSatoriFlagsBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<FetchSatoriFlagsBootStep>& type);
  Routine Run() override;

 private:
  std::vector<std::string> FlagsToFetch_;
};

// Loads the game's own records from the backend, and waits until that succeeds: progress could not be saved otherwise.
class InitializeCustomMetaDataSystemBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeCustomMetaDataSystemBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> CustomMetaDataSystemPrefab_;
};

// Initialises data assets in the order of its list.
class InitializePersistentDataSOBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializePersistentDataSOBootStep>& type);
  Routine Run() override;

 private:
  std::vector<Ref<ScriptableObjectWithPersistentData>> ScriptableObjectsWithPersistentData_;  // may have empty entries
};

// Loads the save file of this device.
class InitializeSaveDataStorageBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeSaveDataStorageBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> FileSaveDataStorage_;
};

// Counts the consecutive days on which the player has played.
class DailyLoginBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Grants the starting perks that the player lacks.
class EnsureStartingPerksBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
