#pragma once
#include "engine/objects/scene_object.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Applies the quality and frame rate that the player has chosen, or else those of his device. Runs after the steps that
// load the save file and the live flags.
class InitializeGraphicsQualityBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeGraphicsQualityBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> ControllerPrefab_;  // carries the GraphicsQualityController and the GraphicsTierMonitor
};

}  // namespace Vantor
