#pragma once
#include "game/guards/shots/enemy_projectile.h"
#include "game/guards/shots/projectile_targeting.h"

// For launchers that make, time or aim their projectiles in another way. No guard has one yet.
namespace Vantor::Enemies {

class IProjectileCreator {
 public:
  virtual ~IProjectileCreator() = default;
  virtual EnemyProjectile& CreateProjectile() = 0;
};

class IProjectileFireRateLogic {
 public:
  virtual ~IProjectileFireRateLogic() = default;
};
class FireEveryNSeconds final : public IProjectileFireRateLogic {};

class ProjectileTargetingBehavior : public Component {
 public:
  virtual IProjectileTargeting& Logic() const = 0;
};

// How the projectiles of one launch are spread.
enum class MultipleProjectileHandling { SpacedOffset, Lanes };

}  // namespace Vantor::Enemies
