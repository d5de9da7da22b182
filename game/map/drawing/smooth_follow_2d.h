#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Follows a target above a flat map, but only when it leaves a window around this object.
class SmoothFollow2D final : public Component {
 public:
  static void Describe(TypeBuilder<SmoothFollow2D>& type);
  void OnUpdate() override;

 private:
  Ref<SceneObject> target_;
  Vec2 staticWindow_{2, 1};  // distances aside and upwards that the target may have before this object follows
  Vec4 boundsWorldSpace_{-100, -100, 200, 200};  // limits of this object's position: left, bottom, width, height
};

}  // namespace Vantor::ExplorationScoutMode
