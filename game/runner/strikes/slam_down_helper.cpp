#include "game/runner/strikes/slam_down_helper.h"

#include <array>
#include <set>

#include "framework/events/game_event_system.h"
#include "game/enemies/enemy.h"
#include "game/game_events.h"
#include "game/layer_masks.h"
#include "game/runner/hurt/runner_collision_helper.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"
#include "game/runner/strikes/player_damage_component.h"

namespace Vantor {

void SlamDownHelper::DoSlamSplash(const RunnerPawn& runner, Vec3 origin) {
  const auto* const strikes = runner.Owner().Find<PlayerDamageComponent>();
  if (!strikes) return;
  Damage damage = strikes->GetSlamDownAttackSplashDamage();
  if (damage.ModifiedValue < 1) return;
  damage.WithExtensionData(MeleeAttackState::FastFalling);  // the runner has landed, and slides already

  std::set<Enemies::IEnemy*> hit;  // each guard is hit once, even if it has several colliders
  std::array<ColliderRef, 256> buffer;
  // Without ground and pickups, of which a wide drop reaches hundreds: they would fill the buffer.
  constexpr LayerMask Targets = ~(LayerMasks::Ground | LayerMasks::Pickups);
  const float radius = strikes->GetSlamDownAttackRadius();
  for (const ColliderRef& collider : OverlapSphere(origin, radius, buffer, Targets)) {
    // The object was destroyed together with an earlier one.
    if (!collider || !collider->Owner().ActiveInScene()) continue;
    SceneObject& touched = collider->Owner();
    auto* const enemy = touched.FindInParents<Enemies::IEnemy>();
    if (enemy && hit.insert(enemy).second) enemy->TakeDamage(damage, false);

    auto* const obstacle = touched.Find<Obstacle>();
    if (!obstacle || !obstacle->Source || RunnerCollisionHelper::IsGapObstacle(runner, *obstacle)) continue;
    if (!strikes->DoesSlamDownSplashDestroyObstacles()) continue;
    DestroyObstacleHelper::Burst(*obstacle, true);
    GameEventSystem::Report(GameEvents::DestroyObstacle);
  }
}

}  // namespace Vantor
