#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/shared_part.h"
#include "game/damage/damage.h"
#include "game/gear/gear_settings.h"
#include "game/gear/stat.h"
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
    Manual  // one shot straight ahead for each tap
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
    UpgradeProjectileData() = default;
    UpgradeProjectileData(GearSystem::GearRarities rarity, int maxLevel);  // all levels have the value 1

    GearSystem::GearRarities GearRarity = GearSystem::GearRarities::Common;
    // Hit points of a shot, and seconds between two rounds.
    GearSystem::Stat DamageStat{.Id = "ProjectileDamage", .Name = "Damage", .IsUpgradeable = true};
    GearSystem::Stat RateStat{.Id = "RateOfFire", .Name = "Rate Of Fire", .IsUpgradeable = true};

    static void Describe(TypeBuilder<UpgradeProjectileData>& type);
    std::string RarityLabel() const { return std::string(NameOfEnum(GearRarity)); }
  };
  using RaritySet = GearSystem::GearSettings::CurrentGearRarities;

  Projectile() = default;
  Projectile(int id, int maxLevel, RaritySet currentGearRarities);  // with stats for each of these rarities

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
  RaritySet CurrentGearRarities{};  // the rarities with which the row was made

  static void Describe(TypeBuilder<Projectile>& type);
  std::string GetDisplayName() const;  // "5 - Spark"
  UpgradeProjectileData* FindUpgrade(GearSystem::GearRarities rarity);  // null if missing
  // Stats for the rarity of a pet. If there are none, these log it and return null. Uncommon pets shoot as often as
  // common ones.
  const GearSystem::Stat* GetDamageStat(GearSystem::GearRarities rarity) const;
  const GearSystem::Stat* GetRateStat(GearSystem::GearRarities rarity) const;

 private:
  const GearSystem::Stat* FindStat(GearSystem::GearRarities rarity, GearSystem::Stat UpgradeProjectileData::*stat,
                                   const char* name) const;
};

class ProjectileTableScriptable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ProjectileTableScriptable>& type);
  const Projectile* GetProjectileById(int id) const;  // null if missing
  const Projectile* GetRandomElement() const;  // null if the table is empty
  int GetNextListId() const;  // the first id above all others

  // ---- tools for authors ----
  void AddNewProjectile(Projectile& newProjectile);  // gives it the next id and adds a copy
  void CreateNewProjectile();  // adds a row with stats for the rarities of the gear settings
  // These give each row stats for exactly the rarities of the gear settings, and keep those that it has.
  void UpdateValuesBasedOnCustomRarity();
  void UpdateRarityOfProjectile(Projectile& projectileToUpdate) const;
  void UpdateAllLevelAmount(int maxLevel);
  // Lets the stats of each of these rarities begin with the levels of the rarity below.
  void UpdateAllLevelAmount(int maxLevelForCommon, int maxLevelForRare, int maxLevelForEpic);

  Ref<GearSystem::GearSettings> GearSettings;  // the rarities and highest levels for the tools
  std::vector<Projectile> Projectiles;
};

}  // namespace Vantor::Pets
