#pragma once
#include <vector>

#include "engine/math/curve.h"
#include "engine/physics/queries.h"
#include "game/enemies/enemy.h"
#include "game/guards/enemy_config.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor::Enemies {

// How a projectile moves and what it collides with.
struct EnemyProjectileProperties {
  enum class ProjectileMotion { Linear, Homing };
  friend EnumNames<ProjectileMotion> NamesOf(ProjectileMotion);

  static void Describe(TypeBuilder<EnemyProjectileProperties>& type);
  bool CanHitAnything() const {
    return BumpEnemiesPower > 0 || DestroyObstacles || DestroyCoins || DestroyedByObstacles || DestroyedByCoins ||
           (DestroyedByWalls && (DestroyedByEnemies || NudgeCoins));
  }
  bool CanHitCoins() const { return NudgeCoins || DestroyCoins || DestroyedByCoins; }

  EnemyDamageConfig DamageSettings;
  ProjectileMotion Motion = ProjectileMotion::Linear;
  float Speed = 10;  // m/s
  int BumpEnemiesPower = 0;  // guards with a lower BackPower are knocked ahead
  bool DestroyObstacles = false;
  bool NudgeCoins = false, DestroyCoins = false;  // nudged coins hop; destroyed ones can't be collected any more
  bool DestroyedByWalls = true;  // false: DestroyedByEnemies and NudgeCoins have no effect on their own
  bool DestroyedByEnemies = false, DestroyedByObstacles = false, DestroyedByCoins = false;
};

// A guard's projectile. It damages the runner and then returns to its pool.
class EnemyProjectile : public Component, public IEnemyProjectile, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<EnemyProjectile>& type);

  void Launch(Vec3 direction, const EnemyProjectileProperties& properties, EnemyBody* source);
  void Dispose() override;
  bool IsLaunched() const { return properties_ != nullptr; }

  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void OnUpdate() override;
  void OnDisable() override;

 protected:
  virtual void Move(float seconds);
  const EnemyProjectileProperties& Properties() const { return *properties_; }

 private:
  void SeekRunner(float seconds);
  bool HasMissed() const;
  void CheckCollisions(Vec3 moved);
  void Meet(const Collider& collider);
  template <class Pickup>
  void Touch(Pickup& pickup);  // Pickup: CoinPickup or PetFood
  void Burst();
  void PlayDestroyFX() const;

  float AutoDestroyAfterSeconds_ = 30;
  bool AutoDestroyAfterPawnCollision_ = true;
  Ref<FX> ImpactVFX_;  // may be null
  float LockInDistance_ = 3;  // metres; within this distance a homing projectile always hits
  float LockInSpeedMultiplier_ = 2;
  // Not used: all projectiles have the size of their template.
  Curve VisualSizeFromDamageEquation_;
  float VisualSizeMin_ = 0.1f, VisualSizeMax_ = 3;

  const EnemyProjectileProperties* properties_ = nullptr;  // null while the projectile is in its pool
  double launchTime_ = 0;  // seconds of game time
  Ref<EnemyBody> source_;  // never collides with its own projectile
  std::vector<ColliderRef> touching_;
};

}  // namespace Vantor::Enemies
