#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/rendering/material.h"
#include "engine/rendering/particle_system.h"
#include "game/gear/gear_types.h"
#include "game/names.h"

namespace Vantor::Pets {

class PetShotBullet;

// How a pet shoots.
struct Projectile {
  enum class Type {
    Linear,  // one shot at the nearest target
    Parabolic,  // the same, in an arc
    Mortar,  // bombs fall on the road ahead, one behind the other
    Turret,  // several shots at one target
    Manual  // a shot with each tap
  };
  friend EnumNames<Type> NamesOf(Type);
  enum class Lane { All, CenterLane };  // the centre is where the runner is
  friend EnumNames<Lane> NamesOf(Lane);
  enum class Target { All = -1, Obstacles = 2, Enemies = 4 };  // flags
  friend EnumNames<Target> NamesOf(Target);

  struct UpgradeProjectileData {  // by the pet's rarity
    GearSystem::GearRarities GearRarity = GearSystem::GearRarities::Common;
    float DamageStat = 1;  // hit points of a guard
    float RateStat = 1;  // seconds between two rounds

    static void Describe(TypeBuilder<UpgradeProjectileData>& type);
  };
  int ID = 0;
  std::string Name;  // for those who edit it
  Type ShotType = Type::Linear;
  Lane LaneTarget = Lane::All;
  Target Targets = Target::All;
  int BulletCapacity = 1;  // rounds until it has to rest
  float ReloadTime = 0;  // seconds that it rests
  float BulletSpeed = 30;  // metres a second
  float MinTargetDistance = 25;  // metres that it sees ahead
  float DelayBeforeShooting = 0;  // seconds that it aims
  bool CanShootWithoutTarget = false;
  float ShootWithoutTargetRange = 20;  // metres ahead, then
  int BombsAmount = 1;  // of a mortar, in a round
  float TimeBetweenBombs = 0.2f;  // seconds
  float DistanceToMortarShot = 15,
        DistanceBetweenMortarShot = 4;  // metres ahead: the first one, and from one to another
  float TimeToReachDestinationMortar = 0.8f;  // seconds that a bomb is in the air
  int TotalBulletsTurret = 3;  // of a turret, in a round
  float DelayBetweenShotsTurret = 0.15f;  // seconds
  Ref<PetShotBullet> Bullet;  // a template
  std::vector<UpgradeProjectileData> UpgradesData;

  static void Describe(TypeBuilder<Projectile>& type);
  const UpgradeProjectileData* StatsFor(GearSystem::GearRarities rarity) const;  // null, which is logged, without any
};
constexpr Projectile::Target operator|(Projectile::Target a, Projectile::Target b) {
  return static_cast<Projectile::Target>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Includes(Projectile::Target all, Projectile::Target one) { return (all | one) == all; }

class ProjectileTableScriptable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ProjectileTableScriptable>& type);
  const Projectile* GetProjectileById(int id) const;  // null for none

  Ref<ParticleSystem> Reticle;  // closes around what a pet aims at; a template, null for none
  Ref<Material> Outline;  // a line around guards that it aims at; null for none
  std::vector<Projectile> Projectiles;
};

}  // namespace Vantor::Pets
