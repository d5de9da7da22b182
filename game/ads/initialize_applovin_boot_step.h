#pragma once
#include "engine/objects/scene_object.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor::Ads {

// Makes the service that shows videos. If that fails, the game starts without videos.
class InitializeApplovinBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeApplovinBootStep>& type);
  Routine Run() override;

 private:
  Ref<SceneObject> ApplovinPrefab_;  // carries an ApplovinInitializer and its VideoNetwork
};

}  // namespace Vantor::Ads
