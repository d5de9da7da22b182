#pragma once
#include "engine/math/rect.h"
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
  Rect boundsWorldSpace_{{-100, -100}, {100, 100}};  // limits of this object's position
};

}  // namespace Vantor::ExplorationScoutMode
