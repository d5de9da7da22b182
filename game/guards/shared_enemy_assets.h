#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyHealthBar;
class EnemyProjectile;

// What several kinds of guards have in common. Their bodies name it.
class SharedEnemyAssets final : public DataAsset {
 public:
  struct ProjectileAssetEntry {
    HazardTypes Element = HazardTypes::Hearts;
    Ref<EnemyProjectile> Projectile;

    static void Describe(TypeBuilder<ProjectileAssetEntry>& type);
  };

  static void Describe(TypeBuilder<SharedEnemyAssets>& type);
  // For an element without an entry: warns and returns the basic one.
  Ref<EnemyProjectile> GetProjectileForElement(HazardTypes element) const;

  std::vector<ProjectileAssetEntry> ElementalProjectiles;
  Ref<EnemyProjectile> BasicProjectile;
  Ref<EnemyHealthBar> HealthBar;  // not used: all guards have the one from EnemyGameplaySettings
};

}  // namespace Vantor::Enemies
