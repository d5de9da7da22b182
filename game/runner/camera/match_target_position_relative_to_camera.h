#pragma once
#include "engine/rendering/camera.h"
#include "game/names.h"

namespace Vantor {

// Keeps an object in the line of sight to another one, close to the camera.
class MatchTargetPositionRelativeToCamera final : public Component {
 public:
  static void Describe(TypeBuilder<MatchTargetPositionRelativeToCamera>& type);
  void OnPhysicsStep() override;

 private:
  Ref<SceneObject> TargetToFollow_, TargetToMove_;
  float DistanceFromCamera_ = 5;  // metres
  bool AutoLookAt_ = true;  // true: the object turns towards its target
  Ref<engine::Camera> Camera_;  // null: the main camera
};

}  // namespace Vantor
