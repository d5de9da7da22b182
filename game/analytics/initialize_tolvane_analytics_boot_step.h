#pragma once
#include "engine/objects/scene_object.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor::Analytics {

// Makes the services that count what happens in the game.
class InitializeTolvaneAnalyticsBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeTolvaneAnalyticsBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> AnalyticsInitializerPrefab_;  // carries an AnalyticsServiceManager
};

}  // namespace Vantor::Analytics
