/*
 * Fires the rounds of a pet. Initialize fetches the projectile and its stats; if one is missing,
 * projectile_ isn't set. OnUpdate then lets BeginRound find a target, set the time of the next
 * round and start ShootRound, whereas for manual projectiles a tap starts ShootRound directly.
 * ShootRound marks the target, waits and passes its bullets to Shoot; they come back to TakeBack
 * through their Finished event. Target_ links the current round with the reticle and AimsAt.
 */
#include "game/pets/shots/pets_shooting.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/pools/game_object_pool.h"
#include "game/guards/enemy_body.h"
#include "game/layer_masks.h"
#include "game/pets/pet.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Pets {

void PetsShooting::Describe(TypeBuilder<PetsShooting>& type) {
  type.Field("ProjectilesSettings", &PetsShooting::ProjectilesSettings_)
      .Field("SpawnPoint", &PetsShooting::SpawnPoint_)
      .Field("PSReticle", &PetsShooting::PSReticle_)
      .Field("CanGoldTouch", &PetsShooting::CanGoldTouch_)
      .Field("OnPetShoot", &PetsShooting::OnPetShoot)
      .Field("OnPetStopShooting", &PetsShooting::OnPetStopShooting)
      .Field("OnPetGlide", &PetsShooting::OnPetGlide);
}

void PetsShooting::Initialize(const Pet& pet, PetController&) {
  SetEnabled(false);
  ProjectilesSettings_->SetCurrentCompanionProjectile(pet.Data().ProjectileId);
  const auto projectile = ProjectilesSettings_->CurrentProjectile;
  if (!projectile) return;
  const GearSystem::Stat *const damage = projectile->GetDamageStat(pet.Rarity()),
                         *const rate = projectile->GetRateStat(pet.Rarity());
  if (!damage || !rate) return;
  // Set after both stats were found, so a projectile_ that isn't null also means that damageStat_
  // and rateStat_ are usable.
  projectile_ = projectile;
  damageStat_ = damage->GetValue(1);
  rateStat_ = rate->GetValue(1);
  PSReticle_->SetDuration(projectile_->ReticleDuration);
  PSReticle_->SetLifetime(projectile_->ReticleDuration);
}

void PetsShooting::OnEnable() {
  // The maximum keeps a reload that is still running: switching the pet off and on doesn't shorten
  // it.
  NextRound_ = std::max(NextRound_, Time::Now() + 0.06);  // the taps that activated the pet must not fire
  GameEventSystem::ListenFor(CoreEvents::TapGesture, this, &PetsShooting::HandleTap);
}

void PetsShooting::OnDisable() {
  GameEventSystem::StopListening(CoreEvents::TapGesture, this);
  Target_ = nullptr;
}

// ---- timing ----

void PetsShooting::HandleTap(const IGameEventData*) {
  // Taps bypass BeginRound, so neither the rate nor the reload holds them back. As no target is
  // passed, the round ends at once unless the projectile has CanShootWithoutTarget.
  if (IsManualShot() && Time::Scale() > 0 && Time::Now() >= NextRound_) StartRoutine(ShootRound(nullptr));
}

void PetsShooting::OnUpdate() {
  PlaceMark();
  if (!IsManualShot()) BeginRound();
}

void PetsShooting::BeginRound() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!projectile_ || !runner || Time::Scale() <= 0 || Time::Now() < NextRound_) return;
  SceneObject* const target = FindTarget(*runner);
  // Leaves before anything is counted, so waiting for a target costs no round and the next update
  // tries again.
  if (!target && !projectile_->CanShootWithoutTarget) return;
  // With a rate of 1 s and a ReloadTime of 2 s, a round at 10 s sets NextRound_ to 11 and
  // NextAutoReload_ to 13. A round at 14 s then counts as the first again.
  if (Time::Now() > NextAutoReload_) RoundIndex_ = 0;
  // With a BulletCapacity of 3 the third round brings the index to 3 and rests: rounds start at 0,
  // 1 and 2 s, and after 1 s of rate and 2 s of reload at 5 s. With a capacity of 1 or less each
  // round is followed by a reload.
  const bool rests = ++RoundIndex_ >= projectile_->BulletCapacity;
  if (rests) RoundIndex_ = 0;
  // The lower limit keeps a multiplier near 0 from starting a round at each update.
  const float rate = std::max(rateStat_ * VNVars::UniversalAbilityCooldownMultiplier->Value(), 0.1f);
  NextRound_ = Time::Now() + rate + (rests ? projectile_->ReloadTime : 0);
  NextAutoReload_ = NextRound_ + projectile_->ReloadTime;
  StartRoutine(ShootRound(target));
}

// ---- aiming ----

// Whether the pet sees the thing without turning round.
bool PetsShooting::IsInFront(const SceneObject& thing) const {
  constexpr float Far = 50;  // metres
  const Vec3 way = thing.Position() - Owner().Position();
  return Length(way) < Far && Angle(way, Owner().Forward()) < 60;
}

SceneObject* PetsShooting::FindTarget(const RunnerPawnExtension& runner) const {
  constexpr float AllLanes = 4, HisLane = 0.8f, Height = 1.5f;  // metres to each side
  // The box reaches from the runner to MinTargetDistance ahead of him, which makes this the
  // greatest distance: 40 m gives a half length of 20 around a centre 20 m ahead.
  const float half = projectile_->MinTargetDistance / 2;
  const float aside = projectile_->LaneTarget == Projectile::Lane::All ? AllLanes : HisLane;
  const Vec3 centre = runner.Position() + runner.Owner().Forward() * half + Up * Height;
  const Projectile::Target wanted =
      CanGoldTouch_ ? projectile_->Targets | Projectile::Target::Obstacles : projectile_->Targets;
  std::array<ColliderRef, 64> found;
  SceneObject* nearest = nullptr;
  // The pet flies in the runner's lane: of things beside each other, the one in his way is the nearest to the pet.
  const auto away = [this](const SceneObject& thing) { return Distance(Owner().Position(), thing.Position()); };
  for (const ColliderRef& collider :
       OverlapBox(centre, {aside, Height, half}, runner.Rotation(), found, LayerMasks::Obstacles)) {
    SceneObject& thing = collider->Owner();
    if (nearest && away(thing) >= away(*nearest)) continue;
    if (!projectile_->AlwaysShooting && !IsInFront(thing)) continue;
    // Mark adds only obstacles to this list, so a guard can be chosen round after round.
    const bool wasShotAt = std::ranges::find(ObjsAlreadyShot_, Ref(&thing)) != ObjsAlreadyShot_.end();
    if (!wasShotAt && PetShotBullet::CanHit(thing, wanted)) nearest = &thing;
  }
  return nearest;
}

std::optional<Vec3> PetsShooting::AimsAt() const {
  return Target_ ? std::optional(PetShotBullet::MiddleOf(*Target_)) : std::nullopt;
}

void PetsShooting::Mark(SceneObject* target) {
  Target_ = target;
  if (!target) return;
  const bool isGuard = target->FindInParents<Enemies::EnemyBody>();
  markHeight_ = isGuard ? 2 : 1;
  if (!isGuard) {
    // Obstacles that are gone are dropped here, which keeps the list short.
    std::erase_if(ObjsAlreadyShot_, [](const auto& obstacle) { return !obstacle || !obstacle->ActiveInScene(); });
    ObjsAlreadyShot_.emplace_back(target);
  }
  // Moved before it plays, so that the reticle doesn't start at the previous target.
  PlaceMark();
  PSReticle_->Play();
}

void PetsShooting::PlaceMark() {
  if (Target_) PSReticle_->Owner().SetPosition(Target_->Position() + Up * markHeight_);
}

// ---- firing ----

Routine PetsShooting::ShootRound(Ref<SceneObject> target) {
  // Refers into projectile_ across all waits below, so projectile_ must not be replaced while a
  // round runs.
  const Projectile& how = *projectile_;
  // Remembered because `target` may become null during a wait. That ends the round, unlike a round
  // that began without a target.
  const bool hasTarget = target != nullptr;
  if (!hasTarget && !how.CanShootWithoutTarget) {
    OnPetStopShooting();
    co_return;
  }
  Mark(target.Get());
  OnPetGlide();
  co_await Seconds(how.DelayBeforeShooting);
  const bool isMortar = how.ShotType == Projectile::Type::Mortar, isTurret = how.ShotType == Projectile::Type::Turret;
  const int shots = isMortar ? how.BombsAmount : isTurret ? how.TotalBulletsTurret : 1;
  for (int shot = 0; shot < shots; ++shot) {
    if (shot > 0) co_await Seconds(isMortar ? how.TimeBetweenBombs : how.DelayBetweenShotsTurret);
    const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
    // Mortar bombs fall at places ahead of the runner, so their round goes on without the target.
    const bool isGone = hasTarget && !isMortar && !(target && target->ActiveInScene());
    if (isGone) OnPetStopShooting();
    // Tested before each shot, as the run may have ended or the pet may have been switched off
    // during the wait.
    if (!runner || !Enabled() || isGone) break;
    const SceneObject& start = SpawnPoint_ ? *SpawnPoint_ : Owner();
    PetShotBullet::Flight flight{.Speed = how.BulletSpeed, .Hurts = how.Targets, .Hit = MakeHit()};
    const auto ahead = [&](float metres) { return runner->Position() + runner->Owner().Forward() * metres; };
    if (isMortar) {
      // With 10 m to the first bomb and 4 m between them, they fall 10, 14 and 18 m ahead of where
      // the runner is at each shot. They carry no Target, so they strike only within the bullet's
      // SplashRange.
      flight.Place = ahead(how.DistanceToMortarShot + static_cast<float>(shot) * how.DistanceBetweenMortarShot);
      // Chosen so that the flight takes the given time: 20 m in 0.5 s needs 40 m/s.
      flight.Speed = Distance(start.Position(), flight.Place) / std::max(how.TimeToReachDestinationMortar, 0.01f);
    } else {
      flight.Target = target;
      flight.Place = target ? PetShotBullet::MiddleOf(*target) : ahead(how.ShootWithoutTargetRange) + Up;
    }
    flight.InAnArc = isMortar || how.ShotType == Projectile::Type::Parabolic;
    Shoot(start, std::move(flight));
  }
  // Another round may have marked its own target meanwhile, and that mark must stay.
  if (Target_ == target) Mark(nullptr);
}

// Returns whole hit points.
float PetsShooting::ApplyGlobalModifiers() const {
  float damage = VNVars::PetDamageMultiplier->ModifyValue(damageStat_);
  const auto percent = static_cast<float>(PetDamageIncreasePercentage);
  // With a damage of 10 after the multiplier, 5 percent would be 0.5 and is raised to 1, which
  // makes 11; a perk of 2 then makes 13. The perk comes last, so the percentage doesn't increase
  // it.
  if (percent >= 1) damage += std::max(damage * percent / 100, 1.f);
  return std::trunc(damage + static_cast<float>(DamageAddedByPerk));
}

Damage PetsShooting::MakeHit() const {
  Damage hit(ApplyGlobalModifiers());
  hit.PopulateMetaTags(projectile_->DamageMetaTags);
  hit.AddTag(DamageTags::PetTag);
  for (const auto& payload : projectile_->DamagePayload) payload->AddTo(hit);
  return hit;
}

void PetsShooting::Shoot(const SceneObject& start, PetShotBullet::Flight flight) {
  SceneObject& pattern = projectile_->Bullet->Owner();
  if (!pool_.HasPoolForAsset(pattern))
    pool_.RegisterPoolFor(pattern, std::make_unique<GameObjectPool>(pattern, false, 50, 50, 0));
  PetShotBullet& shot = projectile_->DestroyBulletAfterValidCollision
                            ? Instantiate(*projectile_->Bullet)
                            : *pool_.GetInstanceOf<PetShotBullet>(pattern, start.Position(), start.Rotation());
  // Must come before Shoot, which takes the bullet's position as the start of its flight.
  shot.Owner().SetPosition(start.Position());
  // A bullet from the pool may still have this listener from its last flight; a second one would
  // release it twice.
  if (!shot.Finished.Has(this, &PetsShooting::TakeBack)) shot.Finished.Add(this, &PetsShooting::TakeBack);
  shot.Shoot(std::move(flight));
  OnPetShoot();
}

void PetsShooting::TakeBack(PetShotBullet& shot) {
  // Must follow the same flag as Shoot, since a bullet made by Instantiate doesn't belong to the
  // pool.
  projectile_->DestroyBulletAfterValidCollision ? Destroy(&shot.Owner()) : pool_.Release(shot.Owner());
}

}  // namespace Vantor::Pets
