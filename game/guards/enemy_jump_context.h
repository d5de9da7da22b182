#pragma once
#include "engine/math/vector.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Enemies {

// One jump of a guard.
struct EnemyJumpContext {
  float Duration = 0;  // seconds in the air; 0: as its kind does
  bool IsHop = false;  // a small one of its own; else it is thrown
  bool Cheers = false;  // all the way, and where it lands
  Vec3 TargetPosition{0};
  Quat TargetRotation{1, 0, 0, 0};  // along the road: it lands with its face to the runner
  Ref<SceneObject> TargetTransform;  // follows it, if there is one
};

}  // namespace Vantor::Enemies
