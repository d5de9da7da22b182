#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/shared_part.h"
#include "game/damage/damage.h"
#include "game/gear/gear_settings.h"
#include "game/powers/powers_table_entry_handle.h"

namespace Vantor::Pets {

class PetShotBullet;

// Additional data of a hit. Data names the class of each.
class IDamagePayload : public engine::Part {
 public:
  virtual void AddTo(Damage& hit) const = 0;
};

// With the damage tag CreatePickupTag: the gift that a hit guard leaves.
struct PickupPayload final : IDamagePayload {
  PowersTableEntryHandle Pickup;

  static void Describe(TypeBuilder<PickupPayload>& type) { type.Field("Pickup", &PickupPayload::Pickup); }
  void AddTo(Damage& hit) const override { hit.WithExtensionData(Pickup); }
};

// How a pet shoots.
struct Projectile {
  enum class Type {
    Linear,  // one shot at the nearest target
    Parabolic,  // like Linear, but in an arc
    Mortar,  // several bombs on the road ahead, one behind the other
    Turret,  // several shots at one target
    Manual  // one shot for each tap
  };
  friend EnumNames<Type> NamesOf(Type);
  enum class Lane { All, CenterLane };  // CenterLane: the runner's lane
  friend EnumNames<Lane> NamesOf(Lane);
  enum class LaneDirectionsTurret { None, Left = 1, Center = 2, Right = 4 };
  friend void AreFlags(LaneDirectionsTurret);
  friend EnumNames<LaneDirectionsTurret> NamesOf(LaneDirectionsTurret);
  enum class Target { All = -1, Obstacles = 2, Enemies = 4, Spitters = 8, Climber = 16 };  // the last two: not used
  friend void AreFlags(Target);
  friend EnumNames<Target> NamesOf(Target);

  struct UpgradeProjectileData {  // stats for one rarity of the pet
    GearSystem::GearRarities GearRarity = GearSystem::GearRarities::Common;
    float DamageStat = 1;  // damage in hit points
    float RateStat = 1;  // seconds between two rounds

    static void Describe(TypeBuilder<UpgradeProjectileData>& type);
  };
  int ID = 0;
  std::string Name;  // for editors only
  Type ShotType = Type::Linear;
  Lane LaneTarget = Lane::All;
  Target Targets = Target::All;
  int BulletCapacity = 1;  // rounds before a reload
  float ReloadTime = 0;  // seconds
  float BulletSpeed = 30;  // m/s
  bool AlwaysShooting = false;  // true: also shoots at what is more than 60° off the pet's forward
  float MinTargetDistance = 25;  // metres ahead up to which the pet looks for targets: the farthest, not the nearest
  float DelayBeforeShooting = 0;  // seconds between aiming and firing
  float ReticleDuration = 0.3f;  // seconds in which the ring closes around the target
  bool CanShootWithoutTarget = false;
  float ShootWithoutTargetRange = 20;  // metres ahead, for shots without a target
  int BombsAmount = 1;  // Mortar: bombs in each round
  float TimeBetweenBombs = 0.2f;  // seconds
  float DistanceToMortarShot = 15,
        DistanceBetweenMortarShot = 4;  // Mortar: metres to the first bomb, and between two bombs
  float TimeToReachDestinationMortar = 0.8f;  // Mortar: seconds that a bomb is in the air
  int TotalBulletsTurret = 3;  // Turret: shots in each round
  float DelayBetweenShotsTurret = 0.15f;  // Turret: seconds
  Ref<PetShotBullet> Bullet;  // prefab
  bool DestroyBulletAfterValidCollision = false;  // true: each shot is a new copy of the prefab, not one from a pool
  std::vector<std::string> DamageMetaTags;  // tags of each hit besides PetTag, such as "CreatePickupTag"
  std::vector<std::shared_ptr<const IDamagePayload>> DamagePayload;
  std::vector<UpgradeProjectileData> UpgradesData;

  // The values below are not used.
  LaneDirectionsTurret DirectionsToShoot = LaneDirectionsTurret::None;
  bool CanSplashRange = false;
  float SplashRange = 0;  // metres
  int SplashDamageAmount = 0;  // hit points
  float TimeToWaitForStartFeedbackMortar = 0, TimeToWaitBeforeDropMortar = 0;  // seconds
  float DelayBetweenTurnAndShootTurret = 0;  // seconds
  float BulletLifetime = 0, ScanDuration = 0;  // seconds
  GearSystem::GearSettings::CurrentGearRarities CurrentGearRarities{};  // the rarities in UpgradesData

  static void Describe(TypeBuilder<Projectile>& type);
  std::string GetDisplayName() const;  // "5 - Spark"
  // Stats for the rarity of a pet. If there are none, these log it and return nothing. Uncommon pets shoot as often as
  // common ones.
  std::optional<float> GetDamageStat(GearSystem::GearRarities rarity) const;
  std::optional<float> GetRateStat(GearSystem::GearRarities rarity) const;

 private:
  const UpgradeProjectileData* Find(GearSystem::GearRarities rarity, const char* stat) const;
};

class ProjectileTableScriptable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ProjectileTableScriptable>& type);
  const Projectile* GetProjectileById(int id) const;  // null if missing
  const Projectile* GetRandomElement() const;  // null if the table is empty
  int GetNextListId() const;  // the first id above all others
  void AddNewProjectile(Projectile& newProjectile);  // gives it the next id and adds a copy

  std::vector<Projectile> Projectiles;
};

}  // namespace Vantor::Pets
