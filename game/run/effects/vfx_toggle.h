#pragma once
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// Takes away its particles, with all below them, once the last has faded.
class VFX_AutoDestroy final : public Component {
 public:
  static void Describe(TypeBuilder<VFX_AutoDestroy>& type);
  void OnEnable() override;

 private:
  Routine CheckIfAlive();
  bool OnlyDeactivate_ = false;  // a pool has it back
};

// A place that shows something when the camera comes near.
class VFX_Toggle final : public Component {
 public:
  static void Describe(TypeBuilder<VFX_Toggle>& type);
  void OnEnable() override { toggled_ = false; }
  void OnUpdate() override;

 private:
  Routine ResetToggleStatus();

  float toggleDistance_ = 10;  // metres
  float duration_ = 2;  // seconds; a second later it is ready again
  std::vector<Ref<SceneObject>> prefabs_;  // templates
  bool toggled_ = false;
};

}  // namespace Vantor
