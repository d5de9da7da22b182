#pragma once
#include "engine/objects/scene_object.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Takes the quality and the frame rate that the player has chosen, else those that suit his device. After the save file
// and the live flags.
class InitializeGraphicsQualityBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeGraphicsQualityBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> ControllerPrefab_;  // carries the GraphicsQualityController and the GraphicsTierMonitor
};

}  // namespace Vantor
