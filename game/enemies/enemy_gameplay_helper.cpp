/*
 * Clears guards and projectiles from a stretch of road by asking physics for the obstacle
 * colliders in a box and looking up the object that owns each. Two small helpers renumber names
 * and write debug messages.
 */
#include "game/enemies/enemy_gameplay_helper.h"

#include <array>
#include <string>

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/layer_masks.h"

namespace Vantor::Enemies {

void EnemyGameplayHelper::DestroyEnemiesInZone(Vec3 origin, Vec3 forward, Quat rotation, float depth,
                                               const DestroyAction& destroy, std::initializer_list<int> tags) {
  // Negative depths count as 999 too.
  const float size = depth > 0 ? depth : 999;
  Damage damage(999,
                {DamageTags::LethalTag, DamageTags::DoesNotApplyInvincibilityTag, DamageTags::OverrideNoDeathFlagTag,
                 DamageTags::GetTagID("GameRule")},
                "DestroyEnemiesEffect");
  damage.WithTags(tags);

  std::array<ColliderRef, 256> found;  // enough for all obstacles on a long road
  // The box is given by half its size, so a depth of 20 puts the centre 10 m ahead and covers -10
  // to 30 m.
  const Vec3 centre = origin + forward * (size / 2);
  for (const ColliderRef& collider : OverlapBox(centre, {15, 10, size}, rotation, found, LayerMasks::Obstacles)) {
    if (!collider || !collider->IsTrigger()) continue;  // was removed together with an earlier guard
    if (auto* const enemy = collider->Owner().FindInParents<IEnemy>()) {
      // `destroy` gets its own copy of the damage and must deal it itself, as TakeDamage is not
      // called then.
      destroy ? destroy(*enemy, damage) : enemy->TakeDamage(damage, false);
    } else if (auto* const projectile = collider->Owner().FindInParents<IEnemyProjectile>()) {
      projectile->Dispose();
    }
  }
}

std::string EnemyGameplayHelper::WithNumber(std::string text, int newNumber) {
  // Removes digits anywhere in the text, not just at the end: "Lane2 Guard 3" with 12 becomes
  // "Lane Guard 12".
  std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
  return text + std::to_string(newNumber);
}

void EnemyGameplayHelper::DebugLog([[maybe_unused]] const std::string& text) {
#ifdef VNT_DEBUG_ENEMY_SPAWNING
  Log(text);
#endif
}

}  // namespace Vantor::Enemies
