/*
 * Fires a guard's projectiles at the runner, driven by Update. Register looks up the prefab for
 * the configured damage type, and without one Update does nothing. An attack has two phases: once
 * the interval, targeting, range and reaction time allow it, Update starts a preparation and makes
 * the guard show its attack, and a later Update launches the shot. PawnTargeting decides whether
 * there is a target and where it is, and InterceptMath turns its position and velocity into a
 * point to aim at.
 */
#include "game/guards/shots/projectile_launcher.h"

#include <cmath>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_director.h"
#include "game/guards/shots/intercept_math.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Enemies {

EnumNames<EnemyProjectileLauncher::LaunchDirection> NamesOf(EnemyProjectileLauncher::LaunchDirection) {
  using enum EnemyProjectileLauncher::LaunchDirection;
  static constexpr std::pair<std::string_view, EnemyProjectileLauncher::LaunchDirection> names[] = {
      {"Straight", Straight},
      {"InterceptTarget", InterceptTarget},
      {"InterceptTargetHorizontalPlane", InterceptTargetHorizontalPlane},
      {"InterceptTargetVerticalPlane", InterceptTargetVerticalPlane}};
  return names;
}
EnumNames<EnemyProjectileLauncher::TargetingMode> NamesOf(EnemyProjectileLauncher::TargetingMode) {
  using enum EnemyProjectileLauncher::TargetingMode;
  static constexpr std::pair<std::string_view, EnemyProjectileLauncher::TargetingMode> names[] = {
      {"TargetPawn", TargetPawn},
      {"OnlyShootIfPawnIsInSameLane", OnlyShootIfPawnIsInSameLane},
      {"OnlyShootIfPawnIsOnTheSamePlane", OnlyShootIfPawnIsOnTheSamePlane},
      {"OnlyShootIfPawnIsInSameLaneAndPlane", OnlyShootIfPawnIsInSameLaneAndPlane}};
  return names;
}

void EnemyProjectileLauncher::Config::Describe(TypeBuilder<Config>& type) {
  type.Field("Projectile", &Config::Projectile)
      .Field("ShotsPerSecond", &Config::ShotsPerSecond)
      .Field("BulletsPerShot", &Config::BulletsPerShot)
      .Field("PrepareSeconds", &Config::PrepareSeconds)
      .Field("TooCloseRange", &Config::TooCloseRange)
      .Field("Range", &Config::Range)
      .Field("ShootsAtAnyDistance", &Config::ShootsAtAnyDistance)
      .Field("Direction", &Config::Direction)
      .Field("Targeting", &Config::Targeting)
      .Field("LaunchOffset", &Config::LaunchOffset)
      .Field("IgnorePawnDeathState", &Config::IgnorePawnDeathState)
      .Field("IgnorePawnDirection", &Config::IgnorePawnDirection);
}
std::unique_ptr<IEnemyFeature> EnemyProjectileLauncher::Config::MakeFeature() const {
  // The feature keeps a reference to this config, not a copy, so the config must outlive it.
  return std::make_unique<EnemyProjectileLauncher>(*this);
}

static Ref<EnemyProjectile> ProjectileOf(const EnemyBody& guard, HazardTypes element) {
  return guard.SharedAssets() ? guard.SharedAssets()->GetProjectileForElement(element) : nullptr;
}

SceneObject* EnemyProjectileLauncher::Config::ThrownTemplate(const EnemyBody& body) const {
  const Ref<EnemyProjectile> thrown = ProjectileOf(body, Projectile.DamageSettings.DamageType);
  return thrown ? &thrown->Owner() : nullptr;
}

EnemyProjectileLauncher::EnemyProjectileLauncher(const Config& settings) : settings_(settings) {
  const bool checksLane = settings.Targeting == TargetingMode::OnlyShootIfPawnIsInSameLane;
  const bool checksHeight = settings.Targeting == TargetingMode::OnlyShootIfPawnIsOnTheSamePlane;
  const bool checksBoth = settings.Targeting == TargetingMode::OnlyShootIfPawnIsInSameLaneAndPlane;
  // Zones are centred on the guard, so a width of 3 lets the runner be less than 1.5 m to either
  // side, and a width of 2 less than 1 m. TargetPawn leaves both sizes at 0, which means no limit.
  targeting_.TargetingZoneWidth = checksLane ? 3 : checksBoth ? 2 : 0;
  targeting_.TargetingZoneHeight = checksHeight || checksBoth ? 2 : 0;
  targeting_.IgnorePawnDeathState = settings.IgnorePawnDeathState;
  targeting_.IgnoreTargetDirection = settings.IgnorePawnDirection;
}

void EnemyProjectileLauncher::Register(EnemyBody& owner) {
  owner_ = &owner;
  targeting_.Source = &owner.Owner();
  projectile_ = ProjectileOf(owner, settings_.Projectile.DamageSettings.DamageType);
  if (!projectile_) LogWarning("This guard has nothing to throw: its body needs SharedAssets", &owner);
}

void EnemyProjectileLauncher::SetEnabled(bool on) {
  isEnabled_ = on;
  // A half-prepared shot must not go off when the guard is enabled again. lastLaunch_ stays, so
  // switching off and on does not shorten the interval.
  preparesSince_.reset();
}

void EnemyProjectileLauncher::Update() {
  if (!isEnabled_ || !projectile_) return;
  if (preparesSince_) {  // a prepared shot is fired wherever the runner is by then
    if (Time::Now() - *preparesSince_ < settings_.PrepareSeconds) return;
    preparesSince_.reset();
    // Zone and range are not checked again here, only whether the runner can be hit. If he can't,
    // the shot is dropped and its interval is still used up.
    if (targeting_.CanBeHit()) Launch();
    return;
  }
  // The interval runs from the start of one preparation to the start of the next. With 2 shots per
  // second, more than 0.5 s must pass; a preparation longer than that delays the next one further.
  if (Time::Now() - lastLaunch_ <= 1 / settings_.ShotsPerSecond) return;
  if (!targeting_.HasTarget() || !(settings_.ShootsAtAnyDistance || IsInRange())) return;
  if (!owner_->Brain().LeavesTimeToReact(settings_.PrepareSeconds, settings_.Projectile.Speed)) return;
  // Set only after all checks have passed, so a refused attempt costs no interval and is repeated
  // at the next update.
  lastLaunch_ = preparesSince_.emplace(Time::Now());
  owner_->Brain().ShowThatItAttacks();
}

bool EnemyProjectileLauncher::IsInRange() const {
  constexpr float CosineOfItsView = 0.5f;
  const SceneObject& root = owner_->LauncherRoot();
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  const Vec3 way = targeting_.GetTargetCurrentPosition() - root.Position();
  // The runner closes in during the warning. At 30 m, with 12 m/s and 1 s of preparation, 18 m
  // remain, which is enough for a TooCloseRange of 10; from 20 m only 8 would remain. Range is
  // compared with the present distance instead.
  const float distance = Length(way), atTheThrow = distance - runner.ForwardSpeed() * settings_.PrepareSeconds;
  return Dot(Normalized(way), root.Forward()) >= CosineOfItsView && atTheThrow > settings_.TooCloseRange &&
         distance < settings_.Range;
}

void EnemyProjectileLauncher::Launch() {
  EnemyDirector* const director = EnemyDirector::Current();
  if (!director) return LogError("[DefaultProjectileCreator] shared pool is null.");
  const SceneObject& root = owner_->LauncherRoot();
  const Vec3 place = root.Position() + root.Rotation() * settings_.LaunchOffset;
  // A fractional count is rounded up: 2.5 gives three projectiles. All of them start at the same
  // place.
  for (int i = 0; static_cast<float>(i) < settings_.BulletsPerShot; ++i) {
    EnemyProjectile& shot = settings_.ProjectileCreationDelegate ? settings_.ProjectileCreationDelegate(*projectile_)
                                                                 : director->CreateProjectile(*projectile_, place);
    // The delegate is not told the place, so it is set here for both sources, before Launch.
    shot.Owner().SetPosition(place);
    shot.Launch(DirectionFrom(place), settings_.Projectile, owner_);
  }
  OnLaunch();
}

// Apart from Straight, the result reaches from the muzzle to the meeting point and is not
// normalised. For a runner 20 m ahead who comes closer at 10 m/s, a shot of 10 m/s meets him after
// 1 s, 10 m away.
Vec3 EnemyProjectileLauncher::DirectionFrom(Vec3 place) const {
  const SceneObject& root = owner_->LauncherRoot();
  if (!targeting_.CanBeHit() || settings_.Direction == LaunchDirection::Straight) return root.Forward();
  const Vec3 way =
      InterceptMath::Get2DInterceptPoint(targeting_.GetTargetCurrentPosition(), targeting_.GetTargetVelocity(), place,
                                         settings_.Projectile.Speed) -
      place;
  // The horizontal variant drops the height difference, so the shot stays level. The vertical one
  // drops the sideways part, so the shot can rise or fall but does not leave the guard's line.
  switch (settings_.Direction) {
    case LaunchDirection::InterceptTargetHorizontalPlane: return ProjectOnPlane(way, Up);
    case LaunchDirection::InterceptTargetVerticalPlane: return ProjectOnPlane(way, root.Right());
    default: return way;
  }
}

}  // namespace Vantor::Enemies
