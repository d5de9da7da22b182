#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "engine/data/event.h"
#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"
#include "game/guards/shots/enemy_projectile.h"
#include "game/guards/shots/projectile_targeting.h"

namespace Vantor::Enemies {

class IProjectileLauncherLogic {
 public:
  virtual ~IProjectileLauncherLogic() = default;
  virtual bool Enabled() const = 0;
  virtual void SetEnabled(bool on) = 0;  // also drops a shot that is prepared

  Event<> OnLaunch;
};

// Lets a guard fire projectiles at the runner at intervals.
class EnemyProjectileLauncher final : public IEnemyFeature, public IProjectileLauncherLogic {
 public:
  enum class LaunchDirection {
    Straight,
    InterceptTarget,
    InterceptTargetHorizontalPlane,
    InterceptTargetVerticalPlane
  };
  enum class TargetingMode {
    TargetPawn,
    OnlyShootIfPawnIsInSameLane,
    OnlyShootIfPawnIsOnTheSamePlane,
    OnlyShootIfPawnIsInSameLaneAndPlane
  };
  friend EnumNames<LaunchDirection> NamesOf(LaunchDirection);
  friend EnumNames<TargetingMode> NamesOf(TargetingMode);

  struct Config final : IEnemyFeatureConfig {
    static void Describe(TypeBuilder<Config>& type);
    std::unique_ptr<IEnemyFeature> MakeFeature() const override;
    SceneObject* ThrownTemplate(const EnemyBody& body) const override;

    EnemyProjectileProperties Projectile;  // its DamageType decides which one of the body's SharedAssets is thrown
    float ShotsPerSecond = 1;
    float BulletsPerShot = 1;
    float PrepareSeconds = 0;  // seconds of warning before a shot
    float Range = 40;  // metres at which it starts firing
    float TooCloseRange = 10;  // smallest distance to the runner at the moment of the shot, metres
    bool ShootsAtAnyDistance = false;
    LaunchDirection Direction = LaunchDirection::Straight;
    TargetingMode Targeting = TargetingMode::TargetPawn;
    Vec3 LaunchOffset{0};  // metres from EnemyBody::LauncherRoot
    bool IgnorePawnDeathState = false;  // also fires at a dead runner
    bool IgnorePawnDirection = false;  // also fires if the runner is around a corner
    // Makes a projectile from its prefab. Only code can set it; empty: takes one from the pool.
    std::function<EnemyProjectile&(EnemyProjectile& prefab)> ProjectileCreationDelegate;
  };

  explicit EnemyProjectileLauncher(const Config& settings);
  void Register(EnemyBody& owner) override;
  void Update() override;
  void SetThreatening(bool on) override { SetEnabled(on); }
  bool Enabled() const override { return isEnabled_; }
  void SetEnabled(bool on) override;
  PawnTargeting& TargetingLogic() { return targeting_; }

 private:
  bool IsInRange() const;
  void Launch();
  Vec3 DirectionFrom(Vec3 place) const;

  const Config& settings_;
  PawnTargeting targeting_;
  EnemyBody* owner_ = nullptr;
  Ref<EnemyProjectile> projectile_;  // the prefab
  bool isEnabled_ = false;
  double lastLaunch_ = 0;  // seconds of game time
  std::optional<double> preparesSince_;
};

}  // namespace Vantor::Enemies
