#include "game/pets/shots/pets_shooting.h"

#include <algorithm>
#include <array>

#include "engine/animation/animator.h"
#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "game/guards/enemy_body.h"
#include "game/layer_masks.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Pets {

void PetsShooting::Initialize(const Projectile* projectile, GearSystem::GearRarities rarity) {
  projectile_ = projectile;
  stats_ = projectile ? projectile->StatsFor(rarity) : nullptr;
}

void PetsShooting::OnUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!stats_ || !runner || Time::Now() < NextRound_) return;
  SceneObject* const target = FindTarget(*runner);
  if (!target) return;
  const bool rests = ++RoundIndex_ >= projectile_->BulletCapacity;
  if (rests) RoundIndex_ = 0;
  NextRound_ = Time::Now() + std::max(stats_->RateStat, 0.1f) + (rests ? projectile_->ReloadTime : 0);
  StartRoutine(ShootRound(target));
}

bool PetsShooting::IsShotAt(const SceneObject& target) const {
  return std::ranges::any_of(flying_, [&](const auto& shot) { return shot && shot->Target() == &target; });
}

// Hazards stay: they lie on the road as much as it does.
static bool IsWorthAShot(SceneObject& thing) {
  if (const auto* const guard = thing.FindInParents<Enemies::EnemyBody>()) return guard->Brain().IsThreatening();
  auto* const obstacle = thing.Find<Obstacle>();
  if (!obstacle || !obstacle->IsSetUp() || !DestroyObstacleHelper::IsDestructibleObstacle(*obstacle)) return false;
  constexpr std::array<std::string_view, 4> Hazards{"Spikes", "Poison", "Ice", "Fire"};
  const auto& damage = obstacle->Traits().CollisionDamage;
  return damage && std::ranges::find(Hazards, damage->DamageSource()) == Hazards.end();
}

SceneObject* PetsShooting::FindTarget(const RunnerPawnExtension& runner) const {
  constexpr float TooNear = 5;  // metres: that one he has to dodge himself
  constexpr float AllLanes = 4, Height = 1.5f;  // metres to each side
  const float half = (projectile_->MinTargetDistance - TooNear) / 2;
  const Vec3 centre = runner.Position() + runner.Owner().Forward() * (TooNear + half) + Up * Height;
  std::array<ColliderRef, 64> found;
  SceneObject* nearest = nullptr;
  for (const ColliderRef& collider :
       OverlapBox(centre, {AllLanes, Height, half}, runner.Rotation(), found, LayerMasks::Obstacles)) {
    SceneObject& thing = collider->Owner();
    if (nearest && runner.DistanceAhead(thing.Position()) >= runner.DistanceAhead(nearest->Position())) continue;
    if (IsWorthAShot(thing) && !IsShotAt(thing)) nearest = &thing;
  }
  return nearest;
}

Routine PetsShooting::ShootRound(Ref<SceneObject> target) {
  co_await Seconds(projectile_->DelayBeforeShooting);
  if (!target || !target->ActiveInScene() || !Enabled() || !projectile_->Bullet) co_return;
  if (auto* const animator = Owner().FindInChildren<Animator>()) animator->SetTrigger("Shoot");
  SceneObject& pattern = projectile_->Bullet->Owner();
  PetShotBullet& shot = *pool_.GetInstanceOf<PetShotBullet>(pattern, Owner().Position(), Owner().Rotation());
  if (!shot.Finished.Has(this, &PetsShooting::TakeBack)) shot.Finished.Add(this, &PetsShooting::TakeBack);
  const float stronger = VNVars::PetDamageMultiplier ? VNVars::PetDamageMultiplier->Value() : 1;
  shot.Shoot(*target, projectile_->BulletSpeed, projectile_->BulletLifetime, stats_->DamageStat * stronger);
  flying_.emplace_back(&shot);
}

void PetsShooting::TakeBack(PetShotBullet& shot) {
  std::erase(flying_, Ref(&shot));
  pool_.Release(shot.Owner());
}

}  // namespace Vantor::Pets
