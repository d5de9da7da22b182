#include "game/pets/shots/pets_shooting.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "game/guards/enemy_body.h"
#include "game/layer_masks.h"
#include "game/pets/shots/fx_outline.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Pets {

void PetsShooting::Initialize(const ProjectileTableScriptable& table, int projectileId,
                              GearSystem::GearRarities rarity) {
  projectile_ = table.GetProjectileById(projectileId);
  if (projectile_) {
    damageStat_ = projectile_->GetDamageStat(rarity);
    rateStat_ = projectile_->GetRateStat(rarity);
  }
  outline_ = table.Outline;
  animator_ = Owner().FindInChildren<Animator>();
  if (!table.Reticle) return;
  reticle_ = &Instantiate(*table.Reticle, &Owner());
  if (!projectile_) return;
  reticle_->SetDuration(projectile_->ReticleDuration);
  reticle_->SetLifetime(projectile_->ReticleDuration);
}

void PetsShooting::OnEnable() {
  NextRound_ = std::max(NextRound_, Time::Now() + 0.06);  // the taps that activated the pet must not fire
  GameEventSystem::ListenFor(CoreEvents::TapGesture, this, &PetsShooting::HandleTap);
}

void PetsShooting::OnDisable() {
  GameEventSystem::StopListening(CoreEvents::TapGesture, this);
  Mark(nullptr);
}

// ---- timing ----

void PetsShooting::HandleTap(const IGameEventData*) {
  if (IsManualShot()) BeginRound();
}

void PetsShooting::OnUpdate() {
  if (Target_ && reticle_) reticle_->Owner().SetPosition(PetShotBullet::MiddleOf(*Target_));
  if (!IsManualShot()) BeginRound();
}

void PetsShooting::BeginRound() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!damageStat_ || !rateStat_ || !runner || Time::Scale() <= 0 || Time::Now() < NextRound_) return;
  SceneObject* const target = FindTarget(*runner);
  if (!target && !projectile_->CanShootWithoutTarget) {
    if (IsManualShot()) OnPetStopShooting();
    return;
  }
  if (Time::Now() > NextAutoReload_) RoundIndex_ = 0;
  const bool rests = ++RoundIndex_ >= projectile_->BulletCapacity;
  if (rests) RoundIndex_ = 0;
  const float rate = std::max(*rateStat_ * VNVars::UniversalAbilityCooldownMultiplier->Value(), 0.1f);
  NextRound_ = Time::Now() + rate + (rests ? projectile_->ReloadTime : 0);
  NextAutoReload_ = NextRound_ + projectile_->ReloadTime;
  StartRoutine(ShootRound(target));
}

// ---- aiming ----

bool PetsShooting::IsShotAt(const SceneObject& target) const {
  return std::ranges::any_of(flying_, [&](const auto& shot) { return shot && shot->Target() == &target; });
}

SceneObject* PetsShooting::FindTarget(const RunnerPawnExtension& runner) const {
  // Metres; the runner must dodge nearer targets himself.
  const float tooNear = projectile_->AlwaysShooting ? 0 : 5;
  constexpr float AllLanes = 4, HisLane = 0.8f, Height = 1.5f;  // metres to each side
  const float half = (projectile_->MinTargetDistance - tooNear) / 2;
  const float aside = projectile_->LaneTarget == Projectile::Lane::All ? AllLanes : HisLane;
  const Vec3 centre = runner.Position() + runner.Owner().Forward() * (tooNear + half) + Up * Height;
  std::array<ColliderRef, 64> found;
  SceneObject* nearest = nullptr;
  // The pet flies in the runner's lane: of things beside each other, the one in his way is the nearest to the pet.
  const auto away = [this](const SceneObject& thing) { return Distance(Owner().Position(), thing.Position()); };
  for (const ColliderRef& collider :
       OverlapBox(centre, {aside, Height, half}, runner.Rotation(), found, LayerMasks::Obstacles)) {
    SceneObject& thing = collider->Owner();
    if (nearest && away(thing) >= away(*nearest)) continue;
    if (PetShotBullet::CanHit(thing, projectile_->Targets) && !IsShotAt(thing)) nearest = &thing;
  }
  return nearest;
}

std::optional<Vec3> PetsShooting::AimsAt() const {
  return Target_ ? std::optional(PetShotBullet::MiddleOf(*Target_)) : std::nullopt;
}

// Shows the player what the pet aims at: a closing ring around each target, and an outline around guards.
void PetsShooting::Mark(SceneObject* target) {
  const auto lineAround = [](const Ref<SceneObject>& thing) -> FX_Outline* {
    auto* const guard = thing ? thing->FindInParents<Enemies::EnemyBody>() : nullptr;
    if (!guard) return nullptr;
    auto* const outline = guard->Owner().Find<FX_Outline>();
    return outline ? outline : &guard->Owner().Add<FX_Outline>();
  };
  if (FX_Outline* const former = lineAround(std::exchange(Target_, target))) former->DisableOutline();
  if (!target) return;
  if (FX_Outline* const outline = lineAround(Target_)) outline->EnableOutline(outline_);
  if (!reticle_) return;
  reticle_->Owner().SetPosition(PetShotBullet::MiddleOf(*target));
  reticle_->Play();
}

// ---- firing ----

Routine PetsShooting::ShootRound(Ref<SceneObject> target) {
  const Projectile& how = *projectile_;
  const bool hasTarget = target != nullptr;
  Mark(target.Get());
  if (animator_) animator_->SetTrigger("Glide");  // the pet holds its wings still while it aims
  OnPetGlide();
  co_await Seconds(how.DelayBeforeShooting);
  const bool isMortar = how.ShotType == Projectile::Type::Mortar, isTurret = how.ShotType == Projectile::Type::Turret;
  const int shots = isMortar ? how.BombsAmount : isTurret ? how.TotalBulletsTurret : 1;
  for (int shot = 0; shot < shots; ++shot) {
    if (shot > 0) co_await Seconds(isMortar ? how.TimeBetweenBombs : how.DelayBetweenShotsTurret);
    const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
    const bool isGone = hasTarget && !isMortar && !(target && target->ActiveInScene());
    if (isGone) OnPetStopShooting();
    if (!runner || !Enabled() || isGone) break;
    const auto ahead = [&](float metres) { return runner->Position() + runner->Owner().Forward() * metres; };
    PetShotBullet::Flight flight{.Hurts = how.Targets, .Hit = MakeHit()};
    if (isMortar) {
      flight.Place = ahead(how.DistanceToMortarShot + static_cast<float>(shot) * how.DistanceBetweenMortarShot);
      flight.Seconds = how.TimeToReachDestinationMortar;
    } else {
      flight.Target = target;
      flight.Place = target ? PetShotBullet::MiddleOf(*target) : ahead(how.ShootWithoutTargetRange) + Up;
      flight.Seconds = Distance(Owner().Position(), flight.Place) / std::max(how.BulletSpeed, 1.f);
    }
    flight.InAnArc = isMortar || how.ShotType == Projectile::Type::Parabolic;
    Shoot(std::move(flight));
  }
  if (Target_ == target) Mark(nullptr);
}

// Returns whole hit points.
float PetsShooting::ApplyGlobalModifiers() const {
  float damage = VNVars::PetDamageMultiplier->ModifyValue(*damageStat_);
  const auto percent = static_cast<float>(PetDamageIncreasePercentage);
  if (percent >= 1) damage += std::max(damage * percent / 100, 1.f);
  return std::trunc(damage + static_cast<float>(DamageAddedByPerk));
}

Damage PetsShooting::MakeHit() const {
  Damage hit(ApplyGlobalModifiers());
  hit.PopulateMetaTags(projectile_->DamageMetaTags);
  hit.AddTag(DamageTags::PetTag);
  if (projectile_->DamagePayload.PowerID >= 0) hit.WithExtensionData(projectile_->DamagePayload);
  return hit;
}

void PetsShooting::Shoot(PetShotBullet::Flight flight) {
  if (!projectile_->Bullet) return;
  if (animator_) {
    animator_->ResetTrigger(TextHash("Glide"));  // it may be unused, if the last shot was still shown
    animator_->SetTrigger("Shoot");
  }
  SceneObject& pattern = projectile_->Bullet->Owner();
  PetShotBullet& shot = *pool_.GetInstanceOf<PetShotBullet>(pattern, Owner().Position(), Owner().Rotation());
  if (!shot.Finished.Has(this, &PetsShooting::TakeBack)) shot.Finished.Add(this, &PetsShooting::TakeBack);
  shot.Shoot(std::move(flight));
  flying_.emplace_back(&shot);
  OnPetShoot();
}

void PetsShooting::TakeBack(PetShotBullet& shot) {
  std::erase(flying_, Ref(&shot));
  pool_.Release(shot.Owner());
}

}  // namespace Vantor::Pets
