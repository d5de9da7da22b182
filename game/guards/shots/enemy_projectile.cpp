/*
 * Flies a guard's shot from Launch until it returns to the director's pool. Each update moves the
 * shot, looks for new colliders on its way and then checks its age and whether it has passed the
 * runner. Contact with the runner arrives separately, through HandlePawnColliderEntered.
 * properties_ is set only during a flight; since a hit can end the flight at several points, the
 * steps check it again before they go on.
 */
#include "game/guards/shots/enemy_projectile.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "game/coins/coin_pickup.h"
#include "game/damage/damage_sender.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_director.h"
#include "game/guards/shots/intercept_math.h"
#include "game/layer_masks.h"
#include "game/runner/pet_food/pet_food.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Enemies {

EnumNames<EnemyProjectileProperties::ProjectileMotion> NamesOf(EnemyProjectileProperties::ProjectileMotion) {
  using enum EnemyProjectileProperties::ProjectileMotion;
  static constexpr std::pair<std::string_view, EnemyProjectileProperties::ProjectileMotion> names[] = {
      {"Linear", Linear}, {"Homing", Homing}};
  return names;
}

void EnemyProjectileProperties::Describe(TypeBuilder<EnemyProjectileProperties>& type) {
  type.Field("DamageSettings", &EnemyProjectileProperties::DamageSettings)
      .Field("Motion", &EnemyProjectileProperties::Motion)
      .Field("Speed", &EnemyProjectileProperties::Speed)
      .Field("BumpEnemiesPower", &EnemyProjectileProperties::BumpEnemiesPower)
      .Field("DestroyObstacles", &EnemyProjectileProperties::DestroyObstacles)
      .Field("NudgeCoins", &EnemyProjectileProperties::NudgeCoins)
      .Field("DestroyCoins", &EnemyProjectileProperties::DestroyCoins)
      .Field("DestroyedByWalls", &EnemyProjectileProperties::DestroyedByWalls)
      .Field("DestroyedByEnemies", &EnemyProjectileProperties::DestroyedByEnemies)
      .Field("DestroyedByObstacles", &EnemyProjectileProperties::DestroyedByObstacles)
      .Field("DestroyedByCoins", &EnemyProjectileProperties::DestroyedByCoins);
}

void EnemyProjectile::Describe(TypeBuilder<EnemyProjectile>& type) {
  type.Field("AutoDestroyAfterSeconds", &EnemyProjectile::AutoDestroyAfterSeconds_)
      .Field("AutoDestroyAfterPawnCollision", &EnemyProjectile::AutoDestroyAfterPawnCollision_)
      .Field("ImpactVFX", &EnemyProjectile::ImpactVFX_)
      .Field("LockInDistance", &EnemyProjectile::LockInDistance_)
      .Field("LockInSpeedMultiplier", &EnemyProjectile::LockInSpeedMultiplier_)
      .Field("VisualSizeFromDamageEquation", &EnemyProjectile::VisualSizeFromDamageEquation_)
      .Field("VisualSizeMin", &EnemyProjectile::VisualSizeMin_)
      .Field("VisualSizeMax", &EnemyProjectile::VisualSizeMax_);
}

void EnemyProjectile::Launch(Vec3 direction, const EnemyProjectileProperties& properties, EnemyBody* source) {
  // Only the address is kept, so the caller's properties must live as long as the flight.
  properties_ = &properties;
  launchTime_ = Time::Now();
  source_ = source;
  // A pooled shot would otherwise ignore colliders that it touched at the end of its previous
  // flight.
  touching_.clear();
  Owner().SetRotation(LookRotation(direction));
}

void EnemyProjectile::OnDisable() { properties_ = nullptr; }

void EnemyProjectile::Dispose() {
  // The exchange lets only the first call return the shot to the pool; further calls in the same
  // flight do nothing.
  if (std::exchange(properties_, nullptr)) EnemyDirector::Current()->ReturnToPool(*this);
}

void EnemyProjectile::OnUpdate() {
  if (!IsLaunched() || !IRunnerGameLifetime::ActiveInstance()) return;
  const Vec3 before = Owner().Position();
  Move(Time::Delta());
  // Move may have ended the flight, as a barrel does at a wall, and properties_ is then null.
  if (IsLaunched() && properties_->CanHitAnything()) CheckCollisions(Owner().Position() - before);
  if (IsLaunched() && (Time::Now() - launchTime_ > AutoDestroyAfterSeconds_ || HasMissed())) Dispose();
}

bool EnemyProjectile::HasMissed() const {
  constexpr float OutOfSight = 12;  // metres behind the runner
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  // Both must hold: a shot that comes from behind and flies the runner's way may still reach him,
  // so it is kept.
  return runner.DistanceAhead(Owner().Position()) < -OutOfSight &&
         Dot(Owner().Forward(), runner.Owner().Forward()) < 0;
}

// ---- movement ----

void EnemyProjectile::Move(float seconds) {
  if (properties_->Motion == EnemyProjectileProperties::ProjectileMotion::Homing) return SeekRunner(seconds);
  Owner().SetPosition(Owner().Position() + Owner().Forward() * (properties_->Speed * seconds));
}

void EnemyProjectile::SeekRunner(float seconds) {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  // Aims one metre above the runner's position.
  const Vec3 here = Owner().Position(), aim = runner.Position() + Up;
  Vec3 way = aim - here;
  if (Length(way) < LockInDistance_) {
    // Close to the runner, each step covers a share of the remaining way. With a multiplier of 2,
    // a speed of 10 and 0.02 s the share is 0.4: from 5 metres away the shot moves 2, and the next
    // step is shorter.
    Owner().SetPosition(Lerp(here, aim, LockInSpeedMultiplier_ * properties_->Speed * seconds));
  } else {
    // Farther away, the shot heads for the point where it would meet the runner if he kept his
    // direction and speed.
    const Vec3 velocity = runner.Owner().Forward() * runner.ForwardSpeed();
    way = Normalized(InterceptMath::Get2DInterceptPoint(aim, velocity, here, properties_->Speed) - here);
    Owner().SetPosition(here + way * (properties_->Speed * seconds));
  }
  // A shot exactly at its aim has no direction to look in, so it keeps its rotation.
  if (!Approximately(way, Vec3(0))) Owner().SetRotation(LookRotation(way));
}

// ---- collisions ----

void EnemyProjectile::CheckCollisions(Vec3 moved) {
  // In a pause the cast finds nothing, which would empty touching_: the shot would then hit the same things again.
  if (moved == Vec3(0)) return;
  constexpr float Radius = 0.5f;
  std::array<Hit, 32> hits;
  // Pickups are included only for shots that affect coins or are affected by them.
  const auto met = SphereCast(Owner().Position(), Radius, moved, Length(moved), hits,
                              LayerMasks::Obstacles | (properties_->CanHitCoins() ? LayerMasks::Pickups : 0));
  const auto isTouched = [&](const ColliderRef& collider) {
    return std::ranges::any_of(met, [&](const Hit& hit) { return hit.Collider == collider; });
  };
  // Forgets colliders that the cast no longer meets. Those still met stay listed, so one long
  // contact counts as a single hit, while a later contact counts anew.
  std::erase_if(touching_, [&](const ColliderRef& collider) { return !isTouched(collider); });
  for (const Hit& hit : met) {
    // Meet reads properties_, which is null once a hit has burst the shot.
    if (!IsLaunched()) return;  // an earlier hit ended the flight
    if (!hit.Collider || std::ranges::find(touching_, hit.Collider) != touching_.end()) continue;
    touching_.push_back(hit.Collider);
    Meet(*hit.Collider);
  }
}

void EnemyProjectile::Meet(const Collider& collider) {
  // Refers to the properties themselves, so it can still be read after Burst has cleared
  // properties_.
  const EnemyProjectileProperties& is = *properties_;
  EnemyBody* const guard = collider.Owner().FindInParents<EnemyBody>();
  // The guard who fired is never bumped and never ends his own shot. For shots that ignore guards,
  // the search goes on with pickups and obstacles.
  if (guard && guard != source_.Get() && (is.BumpEnemiesPower > 0 || is.DestroyedByEnemies)) {
    if (is.BumpEnemiesPower > guard->Config().BumpSettings.BackPower)
      guard->Brain().DoKnockback({}, true, {.Reason = EnemyJumpReason::HitByProjectile});
    if (is.DestroyedByEnemies) Burst();
    return;
  }
  if (auto* const coin = collider.Owner().Find<CoinPickup>()) return Touch(*coin);
  if (auto* const berry = collider.Owner().Find<Coins::PetFood>()) return Touch(*berry);
  auto* const obstacle = collider.Owner().Find<Obstacle>();
  if (!obstacle || !(is.DestroyObstacles || is.DestroyedByObstacles)) return;
  // Obstacles that cannot break do not end the flight either.
  if (!DestroyObstacleHelper::IsDestructibleObstacle(*obstacle)) return;
  if (is.DestroyObstacles) DestroyObstacleHelper::DestroySafe(*obstacle, true);
  if (is.DestroyedByObstacles) Burst();
}

// Coins and pet food both offer Hop and FlyOff, so one template serves both. Burst comes last,
// because it clears the properties that the other steps read.
template <class Pickup>
void EnemyProjectile::Touch(Pickup& pickup) {
  if (properties_->NudgeCoins) {
    Log(Format("[Projectile] {0} bump called", pickup.InstanceId()));
    pickup.Hop();
  }
  if (properties_->DestroyCoins) pickup.FlyOff();
  if (properties_->DestroyedByCoins) Burst();
}

void EnemyProjectile::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo&) {
  // A contact that arrives after the flight has ended does no damage.
  if (!IsLaunched()) return;
  DamageSender sender(InstanceId());
  Damage damage = properties_->DamageSettings.ToDamage();
  damage.WithTags({DamageTags::ProjectileTag, DamageTags::DoesNotApplyInvincibilityTag});
  sender.SetDamagePrototype(std::move(damage));
  sender.HandleDamageable(pawn);
  // Played before Dispose, while the shot is still at the place of the impact. Without
  // AutoDestroyAfterPawnCollision_ it flies on.
  PlayDestroyFX();
  if (AutoDestroyAfterPawnCollision_) Dispose();
}

void EnemyProjectile::Burst() {
  PlayDestroyFX();
  Dispose();
}

// The try covers the whole body: a failing effect is only logged, so callers still get to Dispose.
void EnemyProjectile::PlayDestroyFX() const try {
  if (!ImpactVFX_) return;
  FX& impact = FX::Spawn(*ImpactVFX_);
  impact.Owner().SetPose(Owner().Position(), Owner().Rotation());
  impact.Play();
} catch (const std::exception&) {
  LogException(std::current_exception(), "The impact could not be shown", this);
}

}  // namespace Vantor::Enemies
