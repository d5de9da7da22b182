#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/math/bounds.h"
#include "engine/math/curve.h"
#include "framework/effects/fx.h"
#include "game/damage/damage_table.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class PowerPickup;
class PowerPickupSpawnerSettings;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::Enemies {

class EnemyBody;
class EnemyBrainAsset;
class IEnemyFeature;

// A box relative to a guard, whose z axis points forward. The road turns only by right angles, so the box stays aligned
// with the world's axes.
struct BoxAround {
  Vec3 Centre{0};  // metres from the guard
  Vec3 Extents{1};  // half of the size in metres

  static void Describe(TypeBuilder<BoxAround>& type);
  Bounds Of(const SceneObject& guard) const;  // in world space
  Bounds HalfOf(const SceneObject& guard) const;  // the same with half the size
};

// Damage to the runner by a guard or its projectile: either a row of the damage table, or an amount for a hazard meter.
struct EnemyDamageConfig {
  DamageTableEntryHandle Entry;  // if the ID is 0, the fields below apply
  float Value = 0;  // stacks of the hazard meter
  HazardTypes DamageType = HazardTypes::Hearts;

  static void Describe(TypeBuilder<EnemyDamageConfig>& type);
  Damage ToDamage() const;
};

// Settings for an ability of one kind of guard, such as hopping or throwing. Each guard gets its own feature object.
class IEnemyFeatureConfig : public engine::Part {
 public:
  virtual std::unique_ptr<IEnemyFeature> MakeFeature() const = 0;  // the config must outlive the feature
  // Prefab of what a guard with this body throws, for preloading; may be null.
  virtual SceneObject* ThrownTemplate(const EnemyBody& /*body*/) const { return nullptr; }
};

// Effects for one kind of guard. Each may be null.
class EnemyFXCollectionAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<EnemyFXCollectionAsset>& type);

  Ref<FX> AppearFX;  // plays at the landing point
  Ref<FX> HitByPlayerFX;
  Ref<FX> HitByFastFallFX;  // plays when a fast fall defeats the guard
  Ref<FX> DefeatFX;
  Ref<FX> MeleeAttackPlayerFX;
  Ref<FX> DealReciprocalDamageFX;  // plays when the guard strikes back at an attack
  Ref<FX> BumpedOtherEnemyFX;  // plays when the guard has landed on another guard or run into it
  Ref<FX> TurnToGoldFX;  // the guard turns into a gift
  // The gift that he turns into, and its looks; if one is null, the road's usual gift.
  Ref<PowerPickup> PowerPickupTemplate;
  Ref<Ostrel::Nembra::RunnerMode::PowerPickupSpawnerSettings> PowerPickupSpawnerSettings;
};

// The animation of coins that a guard collects.
struct EnemyCoinPickupAnimation {
  float AnimationDuration = 0.4f;  // seconds
  float CoinBounceAnimationHeight = 6;  // metres
  float CoinSpinAmount = 720;  // degrees
  // Share of the height and of the turn over the share of the time.
  Curve CoinBounceAnimationCurve = Curve::EaseInOut(0, 0, 1, 1), CoinSpinAnimationCurve = CoinBounceAnimationCurve;

  static void Describe(TypeBuilder<EnemyCoinPickupAnimation>& type);
};

class EnemyCoinPickupAnimationAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<EnemyCoinPickupAnimationAsset>& type) {
    type.Field("Data", &EnemyCoinPickupAnimationAsset::Data);
  }
  EnemyCoinPickupAnimation Data;
};

// One kind of guard.
class EnemyConfig final : public DataAsset {
 public:
  // What happens when the runner has passed the guard.
  struct PlayerPassSettings {
    float PassTriggerDistance = 1;  // metres behind the runner
    bool KnockbackOnPass = true;  // true: jumps ahead of the runner again; false: gives up
    float KnockbackProximityPrereq = 0;  // largest distance to the runner for the jump, metres; 0: any
    int KnockbackDistance = 40;  // smallest jump in metres ahead of the runner; also the default for other jumps
    bool IncreaseDangerOnPass = true;
    float DangerIncreaseProximityPrereq = 0;  // largest distance to the runner for the increase, metres; 0: any
    float DangerIncreaseOnPass = 0;  // stars; 0: the default from EnemyGameplaySettings

    static void Describe(TypeBuilder<PlayerPassSettings>& type);
  };
  // What happens when the guard survives a hit.
  struct SurviveHitSettings {
    bool KnockbackOnHit = true;
    bool KnockbackSeekOtherEnemies = false;  // the guard is knocked at another guard, if one is in reach
    bool KnockbackSeekObstacles = false;  // the guard is knocked at an obstacle, if one is in reach
    int SeekCrossLaneRange = 1;  // lanes to each side that are searched for targets
    int MinSeekDistance = 0, MaxSeekDistance = 40;  // metres along the road
    int MaxSeekHeightChange = 10;  // metres
    int KnockbackDistance = 40;  // smallest distance of the landing point ahead of the runner, in metres
    bool IncreaseDangerOnHit = false;
    float DangerIncreaseOnHit = 0;  // stars added to the danger level
    bool DropCoinsOnHit = false;  // the runner gets the coins that the guard has collected

    static void Describe(TypeBuilder<SurviveHitSettings>& type);
  };
  // When two guards collide, the greater power wins; if equal, the moving guard wins.
  struct InteractWithOtherEnemySettings {
    BoxAround EnemyCollisionBounds{.Extents = Vec3(5)};  // guards in half of this box are hit by a landing
    int FeetPower = 0;
    float FeetAttackDamageAmount = 0;  // hit points
    int HeadPower = 0;
    float HeadWinsDamageAmount = 0;
    int FrontPower = 0;  // power of a running guard
    float FrontAttackDamageAmount = 0;
    int BackPower = 0;
    float BackWinsDamageAmount = 0;
    bool HasGroundShockwave = false;  // a landing damages all guards in half of GroundShockwaveZone
    BoxAround GroundShockwaveZone;
    float GroundShockwaveDamage = 1;

    static void Describe(TypeBuilder<InteractWithOtherEnemySettings>& type);
  };

  static void Describe(TypeBuilder<EnemyConfig>& type);
  void CheckContent(const Reader& reader) const;
  void OnLoad() override;

  std::string DebugNameShort() const;  // "GoblinBig" for "Goblin_EnemyConfig_Big"

  Ref<EnemyBody> EnemyPrefab;
  std::string DebugName;  // for logs and developer tools; if the file leaves it out, the asset's name
  Ref<EnemyFXCollectionAsset> FXCollection;
  bool ShowHealthBar = true;
  float HealthBarHeight = 4;  // metres
  float BaseHealth = 1;  // hit points; 0 counts as 1
  int SpawnBudgetCost = 1;  // points; a guard with cost 3 keeps the next one three times as far away as one with cost 1

  int AppearDistance = 40;  // metres ahead of the runner; below 1 the guard is visible from the start
  bool AppearOnTrack = false;  // true: appears in its place; false: falls from the sky
  float AppearDurationSeconds = 1;  // seconds until the guard can deal and take damage
  BoxAround NoObstaclesSpawnZone;  // obstacles in this box break when the guard appears or lands
  // Metres ahead of the runner at which the guard warns; 0 if its features have their own warnings.
  float TellDistance = 0;

  std::vector<std::unique_ptr<IEnemyFeatureConfig>> Features;

  // Rewards for defeating the guard
  int ScoreOnKilled = 100;
  int CoinsOnKilledBase = 0, PetFoodOnKilledBase = 0;

  PlayerPassSettings PassSettings;
  SurviveHitSettings SurvivedHitSettings;
  InteractWithOtherEnemySettings BumpSettings;
  // Ignored if the guard has AdvancedPlayerAttackHandling, which has its own damage settings.
  EnemyDamageConfig DamageToPlayerOnTouch;
  Ref<EnemyBrainAsset> EnemyBrain;  // null: the brain of the guard's template, or else the usual one

  bool PickupCoins = false;  // the guard collects coins and berries from the road
  BoxAround CoinPickupBounds;  // collects what lies in a box of half this size; its centre is the guard
  Ref<EnemyCoinPickupAnimationAsset> CoinPickupAnimation;  // null: the one of FallbackSettingsAssets

  float DeathAnimationDuration = 0.2f;  // seconds
  float DeathAnimationSideHitRotation = 15;  // degrees per second after a hit from the side
  float DeathAnimationFlyBackSpeed = 10;  // initial speed in m/s
  float SlowKnockbackDuration = 0.75f;  // seconds of a normal jump
  float FastHopDuration = 0.55f;  // seconds of the shortest jump at a target
};

}  // namespace Vantor::Enemies
