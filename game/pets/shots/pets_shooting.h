#pragma once
#include <optional>
#include <vector>

#include "engine/rendering/particle_system.h"
#include "framework/events/game_event_data.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/pets/pet_controller_extension.h"
#include "game/pets/shots/pet_projectiles_settings.h"
#include "game/pets/shots/pet_shot_bullet.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Pets {

// Makes a pet shoot at targets ahead while the component is enabled. PetController enables it while the pet is active.
class PetsShooting final : public PetControllerExtension {
 public:
  static void Describe(TypeBuilder<PetsShooting>& type);
  void Initialize(const Pet& pet, PetController& controller) override;
  bool IsManualShot() const { return projectile_ && projectile_->ShotType == Projectile::Type::Manual; }
  std::optional<Vec3> AimsAt() const;  // the point aimed at, or nothing between two rounds

  // Raised when the pet begins to aim, at each shot, and when it gives up because there is no target.
  Event<> OnPetGlide, OnPetShoot, OnPetStopShooting;

  int DamageAddedByPerk = 0;  // hit points, set by the player's talents
  int PetDamageIncreasePercentage = 0;  // percent, set by the player's talents; adds at least 1 hit point

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void HandleTap(const IGameEventData* data);
  SceneObject* FindTarget(const RunnerPawnExtension& runner) const;  // the nearest to the pet, or null
  bool IsInFront(const SceneObject& thing) const;
  void BeginRound();
  void Mark(SceneObject* target);  // null: the round is over
  void PlaceMark();
  Routine ShootRound(Ref<SceneObject> target);
  void Shoot(const SceneObject& start, PetShotBullet::Flight flight);
  void TakeBack(PetShotBullet& shot);
  Damage MakeHit() const;
  float ApplyGlobalModifiers() const;  // damage of a shot, with talents and powers

  Ref<PetProjectilesSettings> ProjectilesSettings_;
  Ref<SceneObject> SpawnPoint_;  // where shots begin; null: at the pet
  Ref<ParticleSystem> PSReticle_;  // plays above the target
  bool CanGoldTouch_ = false;  // true: also aims at obstacles if its projectile is only for guards

  std::shared_ptr<const Projectile> projectile_;  // null if the table has none for this pet, which then never shoots
  float damageStat_ = 0, rateStat_ = 0;  // hit points, and seconds between two rounds
  GameObjectPoolCollection pool_{false};
  std::vector<Ref<SceneObject>> ObjsAlreadyShot_;  // obstacles that still stand, and get no second shot
  Ref<SceneObject> Target_;  // target of the current round
  float markHeight_ = 1;  // metres from Target_ up to the reticle
  int RoundIndex_ = 0;  // rounds since the last reload
  double NextRound_ = 0;  // game time of the next round
  double NextAutoReload_ = 0;  // game time at which an idle pet has reloaded
};

}  // namespace Vantor::Pets
