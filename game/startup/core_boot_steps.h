#pragma once
#include "framework/boot/load_scene_boot_step.h"
#include "game/names.h"

namespace Vantor {

// Loads the scene with all views. The view manager registers itself.
class InitializeUIManagerBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Compiles all shaders during the start, so that the game does not stutter when one is first used.
class InitializeShadersBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeShadersBootStep>& type);
  Routine Run() override;

 private:
  int ShadersPerFrame_ = 4;  // 0: each shader is compiled when it is first used
};

// From now on warns in the log once the game takes much of the device's memory: the system may end it then.
class MemoryAuditorBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<MemoryAuditorBootStep>& type);
  Routine Run() override;

 private:
  float LowMemoryShare_ = 0.5f;  // share of the device's memory from which the warning comes
};

// Starts to load the next scene through the loading scene, and does not wait for it.
class TolvaneLoadFirstSceneBootStep final : public LoadSceneBootStep {
 public:
  Routine Run() override;
};

// For test scenes that are started alone: begins the run without the hub.
class TestInTestSceneExplorationSetupBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
