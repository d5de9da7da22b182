#pragma once
#include <vector>

#include "framework/pools/game_object_pool_collection.h"
#include "game/pets/shots/pet_shot_bullet.h"
#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Pets {

// Lets a pet shoot at what lies ahead, while it is enabled.
class PetsShooting final : public Component {
 public:
  void Initialize(const Projectile* projectile, GearSystem::GearRarities rarity);  // null: it never shoots
  void OnUpdate() override;

 private:
  SceneObject* FindTarget(const RunnerPawnExtension& runner) const;  // the nearest; null for none
  bool IsShotAt(const SceneObject& target) const;
  void TakeBack(PetShotBullet& shot);
  Routine ShootRound(Ref<SceneObject> target);

  const Projectile* projectile_ = nullptr;  // of an asset; null for none
  const Projectile::UpgradeProjectileData* stats_ = nullptr;
  GameObjectPoolCollection pool_{false};
  std::vector<Ref<PetShotBullet>> flying_;
  int RoundIndex_ = 0;  // shots since it has rested
  double NextRound_ = 0;  // game time
};

}  // namespace Vantor::Pets
