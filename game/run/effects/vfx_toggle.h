#pragma once
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// Destroys its object, with all children, when the last particle has disappeared.
class VFX_AutoDestroy final : public Component {
 public:
  static void Describe(TypeBuilder<VFX_AutoDestroy>& type);
  void OnEnable() override;

 private:
  Routine CheckIfAlive();
  bool OnlyDeactivate_ = false;  // only deactivates the object, for objects from a pool
};

// Shows effects at this place when the camera comes near.
class VFX_Toggle final : public Component {
 public:
  static void Describe(TypeBuilder<VFX_Toggle>& type);
  void OnEnable() override { toggled_ = false; }
  void OnUpdate() override;

 private:
  Routine ResetToggleStatus();

  float toggleDistance_ = 10;  // metres
  float duration_ = 2;  // seconds that the effects stay; they can be shown again one second later
  std::vector<Ref<SceneObject>> prefabs_;  // templates of the effects
  bool toggled_ = false;
};

}  // namespace Vantor
