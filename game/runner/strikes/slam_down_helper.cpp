/*
 * Spreads the damage of a landing to whatever lies within the splash radius. DoSlamSplash builds
 * one Damage, collects the colliders around the landing and hands each to the enemy test and, if
 * the game variable allows it, to the obstacle test. The damage and the radius come from the
 * PlayerDamageComponent of the runner.
 */
#include "game/runner/strikes/slam_down_helper.h"

#include <array>

#include "framework/objects/part_of.h"
#include "game/enemies/enemy.h"
#include "game/layer_masks.h"
#include "game/runner/hurt/runner_collision_helper.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"
#include "game/runner/strikes/player_damage_component.h"

namespace Vantor {

float SlamDownHelper::SlamRadius() const {
  return PartOf<PlayerDamageComponent>(runner_.Owner()).GetSlamDownAttackRadius();
}

void SlamDownHelper::DoSlamSplash(Vec3 origin) {
  const auto& strikes = PartOf<PlayerDamageComponent>(runner_.Owner());
  Damage damage = strikes.GetSlamDownAttackSplashDamage();
  // Without damage the whole splash is skipped, and no obstacle breaks either.
  if (damage.ModifiedValue < 1) return;
  damage.WithExtensionData(MeleeAttackState::FastFalling);  // the runner has landed, and slides already

  std::array<ColliderRef, 256> buffer;
  // Without ground and pickups, of which a wide drop reaches hundreds: they would fill the buffer.
  constexpr LayerMask Targets = ~(LayerMasks::Ground | LayerMasks::Pickups);
  // At most 256 colliders are handled, as many as the buffer holds.
  for (const ColliderRef& collider : OverlapSphere(origin, SlamRadius(), buffer, Targets)) {
    // The object was destroyed together with an earlier one.
    if (!collider || !collider->Owner().ActiveInScene()) continue;
    TryApplySplashDamage(*collider, damage, strikes.DoesSlamDownSplashDestroyObstacles());
  }
}

void SlamDownHelper::TryApplySplashDamage(Collider& collider, const Damage& damage, bool damageObstacles) {
  TryApplySplashDamageToEnemy(collider, damage);
  if (damageObstacles) TryApplySplashDamageToObstacle(collider);
}

void SlamDownHelper::TryApplySplashDamageToEnemy(Collider& collider, const Damage& damage) {
  auto* const enemy = collider.Owner().FindInParents<Enemies::IEnemy>();
  // The insertion fails for a guard who is already in the set. The set is never emptied, so each
  // drop needs a new helper.
  if (enemy && hit_.insert(enemy).second) enemy->TakeDamage(damage, false);
}

void SlamDownHelper::TryApplySplashDamageToObstacle(Collider& collider) const {
  auto* const obstacle = collider.Owner().Find<Obstacle>();
  // Holes are left out, as there is nothing to break. Burst is called directly, which skips the
  // reports of DestroySafe.
  if (obstacle && obstacle->Source && !RunnerCollisionHelper::IsGapObstacle(runner_, *obstacle))
    DestroyObstacleHelper::Burst(*obstacle, true);
}

}  // namespace Vantor
