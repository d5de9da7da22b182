#include "game/pets/shots/pet_shot_bullet.h"

#include "engine/loop/time.h"
#include "game/guards/enemy_body.h"
#include "game/runner/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Pets {

void PetShotBullet::Shoot(SceneObject& target, float speed, float lifetime, float damage) {
  target_ = &target;
  speed_ = speed;
  damage_ = damage;
  end_ = Time::Now() + lifetime;
}

void PetShotBullet::OnUpdate() {
  if (!target_ || !target_->ActiveInScene() || Time::Now() > end_) return Finished(*this);
  const Vec3 way = target_->Position() + Up * 0.7f - Owner().Position();
  const float step = speed_ * Time::Delta();
  if (Length(way) <= step) return Hit();
  Owner().SetPose(Owner().Position() + Normalized(way) * step, LookRotation(way));
}

void PetShotBullet::Hit() {
  const Ref<SceneObject> met = target_;
  Owner().SetPosition(met->Position() + Up * 0.7f);
  if (BurstFX_) FX::SpawnAndPlayAt(*BurstFX_, Owner().Position());
  Finished(*this);
  if (auto* const guard = met->FindInParents<Enemies::EnemyBody>()) {
    if (auto* const runner = IRunnerGameLifetime::ActiveInstancePawn()) ++runner->PetBulletHitCount;
    guard->TakeDamage(Damage(damage_, {DamageTags::PetTag}), true);
  } else if (auto* const obstacle = met->Find<Obstacle>()) {
    DestroyObstacleHelper::DestroySafe(*obstacle, false, true);
  }
}

}  // namespace Vantor::Pets
