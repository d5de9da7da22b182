#pragma once
#include "engine/math/rect.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Keeps what looks at a flat map over a target, moving no more than it must.
class SmoothFollow2D final : public Component {
 public:
  static void Describe(TypeBuilder<SmoothFollow2D>& type);
  void OnUpdate() override;

 private:
  Ref<SceneObject> target_;
  Vec2 staticWindow_{2, 1};  // how far the target may be aside and up before this follows
  Rect boundsWorldSpace_{{-100, -100}, {100, 100}};  // that it never leaves
};

}  // namespace Vantor::ExplorationScoutMode
