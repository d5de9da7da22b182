#pragma once
#include <memory>
#include <optional>

#include "engine/data/event.h"
#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"
#include "game/guards/shots/enemy_projectile.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Enemies {

// Lets a guard fire projectiles at the runner at intervals.
class EnemyProjectileLauncher final : public IEnemyFeature {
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
  };

  explicit EnemyProjectileLauncher(const Config& settings) : settings_(settings) {}
  void Register(EnemyBody& owner) override;
  void Update() override;
  void SetThreatening(bool on) override;

  Event<> OnLaunch;

 private:
  bool CanBeHit(const RunnerPawnExtension* runner) const;
  bool HasTarget() const;
  bool IsInRange() const;
  void Launch();
  Vec3 DirectionFrom(Vec3 place) const;

  const Config& settings_;
  EnemyBody* owner_ = nullptr;
  Ref<EnemyProjectile> projectile_;  // the prefab
  bool isEnabled_ = false;
  double lastLaunch_ = 0;  // seconds of game time
  std::optional<double> preparesSince_;
};

}  // namespace Vantor::Enemies
