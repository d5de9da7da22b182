/*
 * Handles each collider that enters the trigger. An obstacle is destroyed and ends the handling;
 * any other collider is searched for a guard, who is knocked back if his BackPower is below the
 * zone's power.
 */
#include "game/guards/obstacle_destroy_zone.h"

#include "engine/log/log.h"
#include "engine/physics/collider.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_brain.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Enemies {

void ObstacleDestroyZone::OnTriggerEnter(Collider& other) {
  try {
    if (auto* const obstacle = other.Owner().Find<Obstacle>())
      return DestroyObstacleHelper::DestroySafe(*obstacle, false);
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The obstacle could not be destroyed", this);
  }
  EnemyBody* const guard = BumpEnemyPower_ > 0 ? other.Owner().FindInParents<EnemyBody>() : nullptr;
  // The comparison is strict: a power of 2 knocks a guard with BackPower 1, but not one with 2.
  if (guard && guard->Config().BumpSettings.BackPower < BumpEnemyPower_)
    guard->Brain().DoKnockback({}, true, {.Reason = EnemyJumpReason::HitByProjectile});
}

}  // namespace Vantor::Enemies
