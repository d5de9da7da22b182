#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/math/bounds.h"
#include "framework/effects/fx.h"
#include "game/damage/damage_table.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyBody;
class IEnemyFeature;

// A box in front of, around or behind a guard, who looks along z. The road turns by quarters only, and so does the box.
struct BoxAround {
  Vec3 Centre{0};  // metres from the guard
  Vec3 Extents{1};  // metres, half its size

  static void Describe(TypeBuilder<BoxAround>& type);
  Bounds Of(const SceneObject& guard) const;  // in the world
};

// What a guard, or what it throws, does to the runner: a row of the damage table, or part of a hazard's meter.
struct EnemyDamageConfig {
  DamageTableEntryHandle Entry;  // 0: the fields below count
  float Value = 0;  // stacks of the meter
  HazardTypes DamageType = HazardTypes::Hearts;

  static void Describe(TypeBuilder<EnemyDamageConfig>& type);
  Damage ToDamage() const;
};

// What a kind of guard can do beyond standing. Each guard gets its own.
class IEnemyFeatureConfig : public engine::Part {
 public:
  virtual std::unique_ptr<IEnemyFeature> MakeFeature() const = 0;  // the config outlives it
  virtual SceneObject* WhatItThrows() const { return nullptr; }  // a template, to be ready before the run
};

// Effects of a kind of guard; each may be missing.
class EnemyFXCollectionAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<EnemyFXCollectionAsset>& type);

  Ref<FX> AppearFX;  // where it will land
  Ref<FX> HitByPlayerFX;
  Ref<FX> HitByFastFallFX;  // and beaten by it
  Ref<FX> DefeatFX;
  Ref<FX> MeleeAttackPlayerFX;
  Ref<FX> BumpedOtherEnemyFX;  // by landing on it, or running into it
  Ref<FX> TurnToGoldFX;  // it becomes a gift
};

// The grab of a guard who steals coins.
struct EnemyCoinPickupAnimation {
  float AnimationDuration = 0.4f;  // seconds
  float CoinBounceAnimationHeight = 6;  // metres
  float CoinSpinAmount = 720;  // degrees

  static void Describe(TypeBuilder<EnemyCoinPickupAnimation>& type);
};

// One kind of guard.
class EnemyConfig final : public DataAsset {
 public:
  // Once the runner is past it.
  struct PlayerPassSettings {
    float PassTriggerDistance = 1;  // metres behind the runner
    bool KnockbackOnPass = true;  // it jumps ahead again; else it gives up
    float KnockbackProximityPrereq = 0;  // metres within which it must be for that; 0: anywhere
    int KnockbackDistance = 40;  // metres ahead, at least; also of any other jump that has no distance of its own
    bool IncreaseDangerOnPass = false;
    float DangerIncreaseProximityPrereq = 0;  // metres within which it must be for that; 0: anywhere
    float DangerIncreaseOnPass = 0;  // stars; 0: as the run has it

    static void Describe(TypeBuilder<PlayerPassSettings>& type);
  };
  // Once it took a hit and stands.
  struct SurviveHitSettings {
    bool KnockbackOnHit = true;
    bool KnockbackSeekOtherEnemies = false;  // it is thrown at another guard, if there is one
    bool KnockbackSeekObstacles = false;  // or at an obstacle
    int SeekCrossLaneRange = 1;  // lanes to either side in which it looks for them
    int MinSeekDistance = 0, MaxSeekDistance = 40;  // metres along the road
    int MaxSeekHeightChange = 10;  // metres
    int KnockbackDistance = 40;  // metres ahead, at least
    bool IncreaseDangerOnHit = false;
    float DangerIncreaseOnHit = 0;  // stars
    bool DropCoinsOnHit = false;  // the runner gets what it has gathered

    static void Describe(TypeBuilder<SurviveHitSettings>& type);
  };
  // Who wins when guards meet: the greater power, and of equal ones who comes.
  struct InteractWithOtherEnemySettings {
    BoxAround EnemyCollisionBounds{.Extents = Vec3(2.5f)};  // whom it lands on
    int FeetPower = 0;
    float FeetAttackDamageAmount = 0;  // hit points
    int HeadPower = 0;
    float HeadWinsDamageAmount = 0;
    int FrontPower = 0;  // of one who runs
    float FrontAttackDamageAmount = 0;
    int BackPower = 0;
    float BackWinsDamageAmount = 0;
    bool HasGroundShockwave = false;  // its landing hurts all guards in the zone
    BoxAround GroundShockwaveZone{.Extents = Vec3(0.5f)};
    float GroundShockwaveDamage = 1;

    static void Describe(TypeBuilder<InteractWithOtherEnemySettings>& type);
  };

  static void Describe(TypeBuilder<EnemyConfig>& type);
  void CheckContent(const Reader& reader) const;

  Ref<EnemyBody> EnemyPrefab;  // its template
  Ref<EnemyFXCollectionAsset> FXCollection;
  bool ShowHealthBar = false;
  float HealthBarHeight = 4;  // metres
  float BaseHealth = 1;  // hit points; 0 counts as 1
  int SpawnBudgetCost = 1;  // who costs 3 keeps the next guard three times as far away

  int AppearDistance = 40;  // metres ahead of the runner; below 1 it is there from the start
  bool AppearOnTrack = false;  // in its place; else it falls from the sky
  float AppearDurationSeconds = 1;  // until it can hurt, or be hurt
  BoxAround NoObstaclesSpawnZone;  // it breaks what stands there when it appears or lands
  float TellDistance = 0;  // metres ahead of the runner at which it warns; 0: what it does has its own warning

  std::vector<std::unique_ptr<IEnemyFeatureConfig>> Features;

  // For whoever beats it.
  int ScoreOnKilled = 100;
  int CoinsOnKilledBase = 0, PetFoodOnKilledBase = 0;

  PlayerPassSettings PassSettings;
  SurviveHitSettings SurvivedHitSettings;
  InteractWithOtherEnemySettings BumpSettings;
  EnemyDamageConfig DamageToPlayerOnTouch;  // not of a guard with AdvancedPlayerAttackHandling, which says it itself

  bool PickupCoins = false;  // it gathers coins and berries
  BoxAround CoinPickupBounds{.Extents = Vec3(0.5f)};
  EnemyCoinPickupAnimation CoinPickupAnimation;

  float DeathAnimationDuration = 0.2f;  // seconds in which it is flung away
  float DeathAnimationSideHitRotation = 15;  // degrees a second, when it was hit from the side
  float DeathAnimationFlyBackSpeed = 10;  // metres a second, at first
  float SlowKnockbackDuration = 0.75f;  // seconds of a usual jump
  float FastHopDuration = 0.55f;  // seconds of the shortest jump at something
};

}  // namespace Vantor::Enemies
