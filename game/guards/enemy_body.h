#pragma once
#include <memory>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/damage/damageable.h"
#include "game/damage/health_publisher.h"
#include "game/enemies/enemy.h"
#include "game/enemies/pet_shootable.h"
#include "game/guards/enemy_brain.h"
#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"
#include "game/guards/shared_enemy_assets.h"
#include "game/runner_pawn_collidable.h"

namespace Vantor::Enemies {

// The names of the parameters of a guard's animator. All are triggers, except for the speed in m/s.
struct PlaceholderEnemyAnimation {
  static void Describe(TypeBuilder<PlaceholderEnemyAnimation>& type);

  std::string AppearAnimationTriggerName = "Appear";
  std::string AttackAnimationTriggerName = "PrepAttack";
  std::string SpeedAnimationParameterName = "ForwardSpeed";
  std::string JumpBackAnimationTriggerName = "Jump";
  std::string DeathAnimationTriggerName = "Death";
  std::string HopAnimationTriggerName = "Hop";
  std::string VictoryAnimationTriggerName = "Victory";
  std::string HurtAnimationTriggerName = "Hurt";
};

// The part of a guard that others interact with: collider, damage and animation. EnemyBrain decides what the guard
// does. Sits on the object with the collider, above the figure.
class EnemyBody final : public Component,
                        public IEnemy,
                        public IHealthPublisher,
                        public IRunnerPawnCollidable,
                        public IDamageable,
                        public IPetShootable {
 public:
  static void Describe(TypeBuilder<EnemyBody>& type);
  void Initialize(const EnemyConfig& config, std::shared_ptr<SpawnPoint> spawnPoint);  // puts the guard into play
  void Retire();  // takes the guard out of play, before it returns to its pool

  // Config of the current guard, or of the last one while the body is in its pool.
  const EnemyConfig& Config() const { return *config_; }
  EnemyBrain& Brain() const { return *brain_; }
  template <class T>
  T* TryGetFeature() const {  // null if the guard has no such feature
    for (const auto& feature : features_) {
      if (T* const found = dynamic_cast<T*>(feature.get())) return found;
    }
    return nullptr;
  }
  IEnemyFeature* TryGetFeature(const std::type_info& type) const;  // only one of exactly this class; may be null
  const std::vector<std::unique_ptr<IEnemyFeature>>& AllFeatures() const { return features_; }
  // Gives the guard an ability that its config lacks, until it leaves play. If it already has one of exactly this type,
  // returns that one.
  IEnemyFeature& AddFeature(std::unique_ptr<IEnemyFeature> feature);
  template <class T>
  T& AddFeature() {  // also keeps a feature of a class derived from T
    T* const present = TryGetFeature<T>();
    return present ? *present : static_cast<T&>(AddFeature(std::make_unique<T>()));
  }
  void ForEachFeature(void (IEnemyFeature::*act)());  // a feature that fails does not stop the others
  float Height() const { return figure_->WorldBounds().Size().y; }  // height of the figure in metres
  SceneObject& LauncherRoot() const { return LauncherRoot_ ? *LauncherRoot_ : Owner(); }
  Ref<SharedEnemyAssets> SharedAssets() const { return SharedAssets_; }  // may be null if the guard never shoots

  void TakeDamage(Damage damage) override;
  void TakeDamage(Damage damage, bool /*isProjectile*/) override { TakeDamage(std::move(damage)); }
  // Removes all hit points, with the tags and extension data of this damage.
  void TakeFatalDamage(Damage damage = Damage(0));
  void LeavePowerPickup(int powerID) override;
  int GetCurrentHealth() const override;
  int GetCurrentHealthMax() const override;
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  // Events in files can call all of these but the last.
  void PlaySpawnInAnim() { Play(Animation_.AppearAnimationTriggerName); }
  void PlayVictoryAnim() { Play(Animation_.VictoryAnimationTriggerName); }
  void PlayAttackAnim() { Play(Animation_.AttackAnimationTriggerName); }
  void PlayJumpBackAnim() { Play(Animation_.JumpBackAnimationTriggerName); }
  void PlayJumpBackWithTime(float seconds);  // begins that far into the jump
  void PlayHopAnim() { Play(Animation_.HopAnimationTriggerName); }
  void PlayHurtAnim() { Play(Animation_.HurtAnimationTriggerName); }
  void PlayDefeatAnim() { Play(Animation_.DeathAnimationTriggerName); }
  void ShowSpeed(float metresPerSecond);  // the figure runs from 0.3 m/s on
  void StopHurting();  // cancels a Hurt animation that has not started yet
  void TurnOver(float share);  // turns the figure in a leap, from 0 (on its feet) to 1 (on its head)

  // Sounds and effects listen to these events.
  Event<> AppearFeedback, PrepAttackFeedback, AttackPlayerFeedback, AttackRangedFeedback, DamagedByPlayerFeedback,
      KnockedBackFeedback, KilledByPlayerFeedback, KilledByPetFeedback, DeathFeedback;

  void OnCreate() override;
  void OnUpdate() override;

 private:
  IEnemyBrain& ActiveBrain() const;  // the guard's brain while it is in play, else EnemyInactiveBrain
  void ReportHealthChange(int current, int max);
  void Play(const std::string& trigger);

  PlaceholderEnemyAnimation Animation_;
  Ref<SharedEnemyAssets> SharedAssets_;
  Ref<SceneObject> LauncherRoot_;  // where projectiles start; null: this object

  Ref<const EnemyConfig> config_;
  Ref<EnemyBrain> brain_, usualBrain_;  // the usual one is for configs that name no brain
  Ref<Animator> animator_;
  Ref<FigureRenderer> figure_;
  std::vector<std::unique_ptr<IEnemyFeature>> features_;
};

}  // namespace Vantor::Enemies
