#pragma once
#include <memory>
#include <optional>

#include "engine/math/vector.h"
#include "engine/objects/scene_object.h"
#include "game/damage/damage.h"
#include "game/enemies/spawn_point.h"

namespace Vantor::Enemies {

class EnemyBody;

enum class EnemyJumpReason {
  Default,
  Hop,  // the guard's own feature has started it
  Seek,  // it aims at another guard or an obstacle
  PlayerPass,
  HitByPlayerAttack,
  HitByProjectile,
  Environment,  // the guard's way has ended
  HitByOtherEnemy
};

// Describes one jump of a guard.
struct EnemyJumpContext {
  struct TargetInfo {
    Ref<SceneObject> Transform;  // if set, the jump follows this object
    Vec3 Position{0};
    Quat Rotation{1, 0, 0, 0};  // points along the road; the guard lands facing the runner
    std::shared_ptr<Enemies::SpawnPoint> SpawnPoint;  // the guard's next place; null if it keeps none
  };
  void UseSpawnPoint(const std::shared_ptr<SpawnPoint>& point) {
    Target = {.Position = point->Position, .Rotation = point->Rotation, .SpawnPoint = point};
  }

  EnemyJumpReason Reason = EnemyJumpReason::Default;
  float Duration = 0;  // seconds; 0: the duration from the guard's EnemyConfig
  std::optional<Damage> LastDamage;  // the hit that caused the jump
  Ref<EnemyBody> InitiatorEnemy;  // the other guard that caused it
  float OriginalKnockbackDistance = 0;  // smallest distance ahead of the runner that was asked for, metres
  TargetInfo Target;
};

}  // namespace Vantor::Enemies
