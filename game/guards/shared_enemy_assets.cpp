/*
 * Describes the assets that guards share and finds the projectile for an element. The lookup goes
 * through a short list and falls back to the basic projectile with a warning.
 */
#include "game/guards/shared_enemy_assets.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/guards/enemy_health_bar.h"
#include "game/guards/shots/enemy_projectile.h"

namespace Vantor::Enemies {

void SharedEnemyAssets::ProjectileAssetEntry::Describe(TypeBuilder<ProjectileAssetEntry>& type) {
  type.Field("Element", &ProjectileAssetEntry::Element).Field("Projectile", &ProjectileAssetEntry::Projectile);
}

void SharedEnemyAssets::Describe(TypeBuilder<SharedEnemyAssets>& type) {
  type.Field("ElementalProjectiles", &SharedEnemyAssets::ElementalProjectiles)
      .Field("BasicProjectile", &SharedEnemyAssets::BasicProjectile)
      .Field("HealthBar", &SharedEnemyAssets::HealthBar);
}

Ref<EnemyProjectile> SharedEnemyAssets::GetProjectileForElement(HazardTypes element) const {
  // The first entry for the element wins. An entry counts as found even if its Projectile is null;
  // the fallback covers only elements without an entry.
  const auto own = std::ranges::find(ElementalProjectiles, element, &ProjectileAssetEntry::Element);
  if (own != ElementalProjectiles.end()) return own->Projectile;
  LogWarning(Format("[AlphaEnemy] Missing projectile for type '{0}'", NameOfEnum(element)));
  return BasicProjectile;
}

}  // namespace Vantor::Enemies
