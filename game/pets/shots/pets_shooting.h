#pragma once
#include <optional>
#include <vector>

#include "engine/rendering/material.h"
#include "engine/rendering/particle_system.h"
#include "framework/events/game_event_data.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/pets/shots/pet_shot_bullet.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Pets {

// Lets a pet shoot at what lies ahead, while it is enabled.
class PetsShooting final : public Component {
 public:
  // It never shoots when the table has no such projectile.
  void Initialize(const ProjectileTableScriptable& table, int projectileId, GearSystem::GearRarities rarity);
  bool IsManualShot() const { return projectile_ && projectile_->ShotType == Projectile::Type::Manual; }
  std::optional<Vec3> AimsAt() const;  // a place; none between two rounds

  int DamageAddedByPerk = 0;  // hit points; by the player's talents, as those of the next line
  int PetDamageIncreasePercentage = 0;  // adds at least 1

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void HandleTap(const IGameEventData* data);
  SceneObject* FindTarget(const RunnerPawnExtension& runner) const;  // the nearest; null for none
  bool IsShotAt(const SceneObject& target) const;
  void BeginRound();
  void Mark(SceneObject* target);  // null: nothing any more
  Routine ShootRound(Ref<SceneObject> target);
  void Shoot(PetShotBullet::Flight flight);
  void TakeBack(PetShotBullet& shot);
  float ApplyGlobalModifiers() const;  // to what a shot hurts

  const Projectile* projectile_ = nullptr;  // of an asset; null for none
  const Projectile::UpgradeProjectileData* stats_ = nullptr;
  Ref<ParticleSystem> reticle_;  // around its target; null for none
  Ref<Material> outline_;
  GameObjectPoolCollection pool_{false};
  std::vector<Ref<PetShotBullet>> flying_;
  Ref<SceneObject> Target_;  // of this round
  int RoundIndex_ = 0;  // rounds since it has rested
  double NextRound_ = 0;  // game time
};

}  // namespace Vantor::Pets
