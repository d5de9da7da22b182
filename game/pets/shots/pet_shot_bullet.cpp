/*
 * Carries a shot from Shoot to Finished. Each update moves it either straight on, with a search
 * for things on the way, or along a parabola that ends at flight_.Place. A hit or the end of the
 * arc leads to Burst, which collects what is struck, hands the bullet back and then strikes.
 * CanHit and MiddleOf also serve PetsShooting, which chooses its targets and aims by the same
 * rules.
 */
#include "game/pets/shots/pet_shot_bullet.h"

#include <algorithm>
#include <array>
#include <vector>

#include "engine/loop/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/guards/enemy_body.h"
#include "game/layer_masks.h"
#include "game/runner/lookout/obstacles_detector.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Pets {

void PetShotBullet::Describe(TypeBuilder<PetShotBullet>& type) {
  type.Field("Speed", &PetShotBullet::Speed_)
      .Field("Lifetime", &PetShotBullet::Lifetime_)
      .Field("BurstFX", &PetShotBullet::BurstFX_)
      .Field("SplashVFX", &PetShotBullet::SplashVFX_)
      .Field("ArcHeight", &PetShotBullet::ArcHeight)
      .Field("SplashRange", &PetShotBullet::SplashRange);
}

// Hazards are part of the road and can't be hit.
bool PetShotBullet::CanHit(SceneObject& thing, Projectile::Target targets) {
  if (const auto* const guard = thing.FindInParents<Enemies::EnemyBody>()) {
    // A thing that belongs to a guard is judged as a guard alone; the rules for obstacles below
    // are not tried.
    return HasAll(targets, Projectile::Target::Enemies) && guard->Brain().IsThreatening();
  }
  auto* const obstacle = HasAll(targets, Projectile::Target::Obstacles) ? thing.Find<Obstacle>() : nullptr;
  if (!obstacle || !obstacle->IsSetUp() || !DestroyObstacleHelper::IsDestructibleObstacle(*obstacle)) return false;
  constexpr std::array<std::string_view, 4> Hazards{"Spikes", "Poison", "Ice", "Fire"};
  const auto& damage = obstacle->Traits().CollisionDamage;
  // An obstacle without collision damage can't be hit either.
  return damage && std::ranges::find(Hazards, damage->DamageSource()) == Hazards.end();
}

// Obstacles hang, lie or stand, so their own position may be above or below them.
Vec3 PetShotBullet::MiddleOf(const SceneObject& target) {
  const auto* const collider = target.Find<Collider>();
  return collider ? collider->WorldBounds().Centre : target.Position();
}

void PetShotBullet::Shoot(Flight flight) {
  flight_ = std::move(flight);
  start_ = Owner().Position();
  startTime_ = Time::Now();
  if (Speed_ > 0) flight_.Speed = Speed_;
  const Vec3 way = flight_.Place - start_;
  velocity_ = Normalized(way) * flight_.Speed;
  progress_ = 0;
  // Progress per second: 30 m/s over 15 m gives 2, so the arc takes half a second. It isn't
  // computed again when the target moves, so the flight time stays the same. The lower limit
  // prevents a division by zero if the shot starts at its goal.
  stepScale_ = flight_.Speed / std::max(Length(way), 0.01f);
  Owner().SetRotation(LookRotation(velocity_));
}

void PetShotBullet::OnUpdate() {
  if (!IRunnerGameLifetime::ActiveInstance()) return;  // it hangs behind the result of a run
  // Nothing may follow this call, as the shooter may destroy the bullet in it.
  if (Time::Now() > startTime_ + Lifetime_) return Finished(*this);
  flight_.InAnArc ? FlyInAnArc() : FlyStraight();
}

void PetShotBullet::FlyStraight() {
  const Vec3 next = Owner().Position() + velocity_ * Time::Delta();
  // After a hit the bullet has already been handed back and must not be moved.
  if (!EndsOnTheWay(next)) Owner().SetPosition(next);
}

void PetShotBullet::FlyInAnArc() {
  const SceneObject* const target = flight_.Target.Get();
  // If the target vanishes, the last Place is kept and the arc still ends there.
  if (target && target->ActiveInScene()) flight_.Place = MiddleOf(*target);
  progress_ = std::min(progress_ + Time::Delta() * stepScale_, 1.f);
  const float fromTop = 2 * progress_ - 1;
  // fromTop runs from -1 to 1, so the added height is 0 at both ends and ArcHeight half-way. At
  // progress 0.25 it is -0.5, which gives 0.75 of the height: 2.25 m of 3 m.
  const Vec3 next = Lerp(start_, flight_.Place, progress_) + Up * (ArcHeight * (1 - fromTop * fromTop));
  Owner().SetPose(next, LookRotation(next - Owner().Position()));
  if (progress_ >= 1) Burst();
}

static void Strike(SceneObject& thing, const Damage& hit) {
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  if (auto* const guard = thing.FindInParents<Enemies::EnemyBody>()) {
    ++runner.PetBulletHitCount;
    return guard->TakeDamage(hit, true);
  }
  auto* const obstacle = thing.Find<Obstacle>();
  if (!obstacle) return;
  DestroyObstacleHelper::DestroySafe(*obstacle, false, true);
  auto* const passed = runner.Owner().FindInChildren<ObstaclesDetector>();
  if (!passed) return;  // only some powers switch it on
  if (passed->IsObstacleMagnetActive()) ++passed->ObstaclesDestroyedCounter;
  passed->ActivateMagnetWhenPetShot();
  passed->ActivateScoreWhenPetShot();
}

// Strikes what is between here and the next place. The flight ends at the target, at any guard, and without a target at
// the first obstacle, too.
bool PetShotBullet::EndsOnTheWay(Vec3 next) {
  // The capsule covers the whole step, so that a fast bullet can't jump over a thin obstacle: at
  // 30 m/s a step of 0.05 s is 1.5 m long.
  constexpr float Radius = 0.3f;  // metres
  std::array<ColliderRef, 8> found;
  for (const ColliderRef& collider : OverlapCapsule(Owner().Position(), next, Radius, found, LayerMasks::Obstacles)) {
    SceneObject& thing = collider->Owner();
    const bool isBroken = !thing.ActiveInScene();  // it may have several colliders
    if (isBroken || !CanHit(thing, flight_.Hurts)) continue;
    // With a target, other obstacles on the way break and the flight goes on, but a guard stops
    // it.
    if (flight_.Target && flight_.Target != &thing && !thing.FindInParents<Enemies::EnemyBody>()) {
      Strike(thing, flight_.Hit);
      continue;
    }
    // Burst strikes the Target first, so this thing is hit even if SplashRange is 0.
    flight_.Target = &thing;
    Burst();
    return true;
  }
  return false;
}

void PetShotBullet::Burst() {
  std::vector<Ref<SceneObject>> met;  // each object once, even if it has several colliders
  if (flight_.Target) met.push_back(flight_.Target);
  std::array<ColliderRef, 32> found;
  if (SplashRange > 0) {
    for (const ColliderRef& collider : OverlapSphere(Owner().Position(), SplashRange, found, LayerMasks::Obstacles)) {
      const Ref<SceneObject> thing = &collider->Owner();
      if (CanHit(*thing, flight_.Hurts) && std::ranges::find(met, thing) == met.end()) met.push_back(thing);
    }
  }
  FX::SpawnAndPlayAt(*BurstFX_, Owner().Position());
  if (SplashVFX_ && SplashRange > 0)
    FX::SpawnAndPlayAt(*SplashVFX_, Owner().Position()).Owner().SetLocalScale(Vec3(2 * SplashRange));
  const Damage hit = flight_.Hit;
  Finished(*this);  // the shooter may reuse this bullet from here on, so flight_ is no longer valid
  for (const Ref<SceneObject>& thing : met) {
    // Tested again here because an earlier strike in this loop may have removed the thing.
    if (thing && thing->ActiveInScene()) Strike(*thing, hit);
  }
}

}  // namespace Vantor::Pets
