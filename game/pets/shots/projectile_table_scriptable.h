#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/gear/gear_types.h"
#include "game/names.h"

namespace Vantor::Pets {

class PetShotBullet;

// How a pet shoots.
struct Projectile {
  struct UpgradeProjectileData {  // by the pet's rarity
    GearSystem::GearRarities GearRarity = GearSystem::GearRarities::Common;
    float DamageStat = 1;  // hit points of a guard
    float RateStat = 1;  // seconds between two shots

    static void Describe(TypeBuilder<UpgradeProjectileData>& type);
  };
  int ID = 0;
  std::string Name;  // for those who edit it
  int BulletCapacity = 1;  // shots until it has to rest
  float ReloadTime = 0;  // seconds that it rests
  float BulletSpeed = 30;  // metres a second
  float BulletLifetime = 2;  // seconds
  float MinTargetDistance = 25;  // metres that it sees ahead
  float DelayBeforeShooting = 0;  // seconds that it aims
  Ref<PetShotBullet> Bullet;  // a template
  std::vector<UpgradeProjectileData> UpgradesData;

  static void Describe(TypeBuilder<Projectile>& type);
  const UpgradeProjectileData* StatsFor(GearSystem::GearRarities rarity) const;  // null, which is logged, without any
};

class ProjectileTableScriptable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ProjectileTableScriptable>& type);
  const Projectile* GetProjectileById(int id) const;  // null for none

 private:
  std::vector<Projectile> Projectiles_;
};

}  // namespace Vantor::Pets
