#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/damage/health_publisher.h"
#include "game/enemies/enemy.h"
#include "game/guards/enemy_brain.h"
#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor::Enemies {

// A guard, as others meet it: they touch it, hurt it, and see how it is. What it does is its brain's. It sits on the
// object with the collider; its figure hangs below.
class EnemyBody final : public Component, public IEnemy, public IRunnerPawnCollidable, public IHealthPublisher {
 public:
  static void Describe(TypeBuilder<EnemyBody>& type);
  void Initialize(const EnemyConfig& config, std::shared_ptr<SpawnPoint> spawnPoint);  // comes into play
  void Retire();  // leaves it, for its pool

  const EnemyConfig& Config() const { return *config_; }  // of the latest guard it was
  EnemyBrain& Brain() const { return *brain_; }
  template <class T>
  T* TryGetFeature() const {  // null when it has none
    for (const auto& feature : features_) {
      if (T* const found = dynamic_cast<T*>(feature.get())) return found;
    }
    return nullptr;
  }
  const std::vector<std::unique_ptr<IEnemyFeature>>& AllFeatures() const { return features_; }
  float Height() const { return figure_ ? figure_->WorldBounds().Size().y : 0; }  // metres, of its figure
  SceneObject& LauncherRoot() const { return LauncherRoot_ ? *LauncherRoot_ : Owner(); }

  void TakeDamage(Damage damage, bool isProjectile = false) override;
  void TakeFatalDamage(Damage damage = Damage(0));  // all that it has left, with the tags and extensions of this
  void LeavePowerPickup(int powerID) override;
  int GetCurrentHealth() const override;
  int GetCurrentHealthMax() const override;
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  void Play(std::string_view trigger);  // of its figure; the cast's guards know the same ones
  void ShowSpeed(float metresPerSecond);  // its figure runs from 0.3 on
  void StopHurting();  // the figure is to show something else
  void TurnOver(float share);  // its figure, in a leap: from 0, on its feet, to 1, on its head

  // What sounds and effects hang on.
  Event<> AppearFeedback, PrepAttackFeedback, AttackPlayerFeedback, AttackRangedFeedback, DamagedByPlayerFeedback,
      KnockedBackFeedback, KilledByPlayerFeedback, KilledByPetFeedback, DeathFeedback;

  void OnCreate() override;
  void OnUpdate() override;

 private:
  IEnemyBrain& Leader() const;  // its brain, while it is in play

  Ref<SceneObject> LauncherRoot_;  // where shots leave it; null: itself

  Ref<const EnemyConfig> config_;
  Ref<EnemyBrain> brain_;
  Ref<Animator> animator_;
  Ref<FigureRenderer> figure_;
  std::vector<std::unique_ptr<IEnemyFeature>> features_;
};

}  // namespace Vantor::Enemies
