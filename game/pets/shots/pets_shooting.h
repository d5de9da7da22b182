#pragma once
#include <optional>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/rendering/material.h"
#include "engine/rendering/particle_system.h"
#include "framework/events/game_event_data.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/pets/shots/pet_shot_bullet.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Pets {

// Makes a pet shoot at targets ahead while the component is enabled.
class PetsShooting final : public Component {
 public:
  // Without the projectile in the table the pet never shoots.
  void Initialize(const ProjectileTableScriptable& table, int projectileId, GearSystem::GearRarities rarity);
  bool IsManualShot() const { return projectile_ && projectile_->ShotType == Projectile::Type::Manual; }
  std::optional<Vec3> AimsAt() const;  // the point aimed at, or nothing between two rounds

  // Called when the pet begins to aim, at each shot, and when it gives up because there is no target any more.
  Event<> OnPetGlide, OnPetShoot, OnPetStopShooting;

  int DamageAddedByPerk = 0;  // hit points, set by the player's talents
  int PetDamageIncreasePercentage = 0;  // percent, set by the player's talents; adds at least 1 hit point

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void HandleTap(const IGameEventData* data);
  SceneObject* FindTarget(const RunnerPawnExtension& runner) const;  // the nearest to the pet, or null
  bool IsShotAt(const SceneObject& target) const;
  void BeginRound();
  void Mark(SceneObject* target);  // null: removes the marks
  Routine ShootRound(Ref<SceneObject> target);
  void Shoot(PetShotBullet::Flight flight);
  void TakeBack(PetShotBullet& shot);
  Damage MakeHit() const;
  float ApplyGlobalModifiers() const;  // damage of a shot, with talents and powers

  const Projectile* projectile_ = nullptr;  // owned by the table; null if missing
  std::optional<float> damageStat_, rateStat_;  // hit points, and seconds between two rounds
  Ref<ParticleSystem> reticle_;  // ring around the target; may be null
  Ref<Material> outline_;
  Ref<Animator> animator_;  // of the pet; may be null
  GameObjectPoolCollection pool_{false};
  std::vector<Ref<PetShotBullet>> flying_;
  Ref<SceneObject> Target_;  // target of the current round
  int RoundIndex_ = 0;  // rounds since the last reload
  double NextRound_ = 0;  // game time of the next round
  double NextAutoReload_ = 0;  // game time at which an idle pet has reloaded
};

}  // namespace Vantor::Pets
