#pragma once
#include <vector>

#include "engine/physics/queries.h"
#include "game/enemies/enemy.h"
#include "game/guards/enemy_config.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor::Enemies {

// How a shot flies, and what it meets.
struct EnemyProjectileProperties {
  enum class ProjectileMotion { Linear, Homing };
  friend EnumNames<ProjectileMotion> NamesOf(ProjectileMotion);

  static void Describe(TypeBuilder<EnemyProjectileProperties>& type);
  bool MeetsThings() const {
    return BumpEnemiesPower > 0 || DestroyObstacles || DestroyedByEnemies || DestroyedByObstacles || MeetsCoins();
  }
  bool MeetsCoins() const { return NudgeCoins || DestroyCoins || DestroyedByCoins; }

  EnemyDamageConfig DamageSettings;
  ProjectileMotion Motion = ProjectileMotion::Linear;
  float Speed = 10;  // metres a second
  int BumpEnemiesPower = 0;  // guards with a weaker back are thrown ahead
  bool DestroyObstacles = false;
  bool NudgeCoins = false, DestroyCoins = false;  // they hop, or are lost
  bool DestroyedByEnemies = false, DestroyedByObstacles = false, DestroyedByCoins = false;
};

// Something thrown. It hurts the runner, and goes back to its pool.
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
  void Touch(Pickup& pickup);  // a coin, or a berry
  void Burst();

  float AutoDestroyAfterSeconds_ = 30;
  bool AutoDestroyAfterPawnCollision_ = true;
  Ref<FX> ImpactVFX_;  // may be null
  float LockInDistance_ = 3;  // metres from which one that seeks the runner does not miss
  float LockInSpeedMultiplier_ = 2;

  const EnemyProjectileProperties* properties_ = nullptr;  // null: it lies in its pool
  double launchTime_ = 0;  // seconds of game time
  Ref<EnemyBody> source_;  // it does not meet itself
  std::vector<ColliderRef> touching_;
};

}  // namespace Vantor::Enemies
