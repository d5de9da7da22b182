#pragma once
#include "engine/objects/scene_object.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

// How the game finds its backend when it starts.
namespace Vantor {

// Goes on once the backend can be reached.
class PromptForInternetConnectionBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Signs the player in. Questions and errors of the sign-in are shown to him, also later in the game.
class InitializeBackendManagerBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeBackendManagerBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> BackendManagerPrefab_;  // carries a BackendManager and a GameCoordinator
};

// Signs in at the services that a platform has for its apps. Nothing waits for that.
class InitializeTolvaneFirebaseBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeTolvaneFirebaseBootStep>& type);
  Routine Run() override;

 private:
  std::string EventsGoTo_;  // takes the events of players who share them, as lines of JSON; empty: they stay here
};

// Fetches the live flags that the game reads. When that fails, those of the last start hold.
class FetchSatoriFlagsBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<FetchSatoriFlagsBootStep>& type);
  Routine Run() override;

 private:
  std::vector<std::string> FlagsToFetch_;
};

// The game's own records on the backend. Without them nobody may go on: what the player earns could not be kept.
class InitializeCustomMetaDataSystemBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeCustomMetaDataSystemBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> CustomMetaDataSystemPrefab_;
};

// What this device remembers.
class InitializeSaveDataStorageBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeSaveDataStorageBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> FileSaveDataStorage_;
};

// Counts the days in a row on which the player came.
class DailyLoginBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Gives the player each starting perk that he does not have.
class EnsureStartingPerksBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
