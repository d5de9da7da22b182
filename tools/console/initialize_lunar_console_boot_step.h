/*
 * Creates the log console from its prefab during boot, for developers only; for others the routine
 * ends before it touches the prefab.
 */
#pragma once
#include "engine/objects/scene_object.h"
#include "engine/scenes/scenes.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"
#include "game/platform/developer.h"

namespace Vantor::Tools {

// Gives developers a console of the log.
class InitializeLunarConsoleBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeLunarConsoleBootStep>& type) {
    type.Field("LunarConsolePrefab", &InitializeLunarConsoleBootStep::LunarConsolePrefab_);
  }
  Routine Run() override {
    if (!IsDeveloper()) co_return;
    SceneObject& console = Instantiate(*LunarConsolePrefab_);
    console.SetName("[Lunar Console]");
    // Without this the object would go with the scene in which the boot step ran.
    scenes->KeepAcrossScenes(console);
  }

 private:
  Ref<SceneObject> LunarConsolePrefab_;
};

}  // namespace Vantor::Tools
