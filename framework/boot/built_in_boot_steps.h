#pragma once
#include <functional>
#include <vector>

#include "engine/objects/scene_object.h"
#include "framework/boot/scriptable_coroutine.h"
#include "framework/names.h"
#include "framework/values/variable_definitions.h"

namespace Ostrel::Nembra::GameCore {

// Creates the service registry and adds services from the loaded scenes: the scene loader, the menu opener and the
// time-scale manager. Runs before all other services.
class InitializeServiceLocatorBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Creates the registry of event providers, with one of each kind that is listed for it.
class InitializeEventProviderLocatorBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Creates the game's named variables, which powers change and formulas read.
class CreateGlobalGameVariablesBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<CreateGlobalGameVariablesBootStep>& type);
  Routine Run() override;
  inline static std::function<void()> PostRunAction;  // called once all variables exist; may be empty

 private:
  std::vector<Ref<NamedNumberVariableCollectionAsset>> Variables_;  // numbers; created first
  std::vector<Ref<NamedVariableCollectionAsset>> AdvancedVariables_;  // numbers, whole numbers and texts
};

// Puts a copy of a template into the active scene.
class InstantiatePrefabBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InstantiatePrefabBootStep>& type);
  void CheckContent(const Reader& reader) const;
  Routine Run() override;

 private:
  Ref<SceneObject> Prefab_;  // copied at its own position and rotation
};

// Creates the camera that stays when scenes change.
class InitializeMainCameraBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeMainCameraBootStep>& type);
  void CheckContent(const Reader& reader) const;
  Routine Run() override;

 private:
  Ref<SceneObject> MainCameraPrefab_;  // has the Camera, the CameraDirector and the audio listener
};

}  // namespace Ostrel::Nembra::GameCore
