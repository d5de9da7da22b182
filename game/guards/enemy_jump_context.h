#pragma once
#include "engine/math/vector.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Enemies {

// Describes one jump of a guard.
struct EnemyJumpContext {
  float Duration = 0;  // seconds; 0: the duration from the guard's EnemyConfig
  bool IsHop = false;  // true: a hop that the guard's own feature has started; false: a knockback
  Vec3 TargetPosition{0};
  Quat TargetRotation{1, 0, 0, 0};  // points along the road; the guard lands facing the runner
  Ref<SceneObject> TargetTransform;  // if set, the jump follows this object
};

}  // namespace Vantor::Enemies
