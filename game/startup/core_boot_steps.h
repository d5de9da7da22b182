#pragma once
#include "framework/boot/load_scene_boot_step.h"
#include "game/names.h"

namespace Vantor {

// Loads the scene that carries all screens. Its view manager registers itself.
class InitializeUIManagerBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

// Prepares the graphics card, so that nothing stutters when it is seen for the first time.
class InitializeShadersBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeShadersBootStep>& type);
  Routine Run() override;

 private:
  int ShadersPerFrame_ = 4;  // 0: they are compiled when they are first used
};

// Goes to the scene through the loading scene. Does not wait for it.
class TolvaneLoadFirstSceneBootStep final : public LoadSceneBootStep {
 public:
  Routine Run() override;
};

// For scenes that are played alone: the run starts by itself, without the hub.
class TestInTestSceneExplorationSetupBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
