#include "game/guards/shots/barrel_enemy_projectile.h"

namespace Vantor::Enemies {

void BarrelEnemyProjectile::Describe(TypeBuilder<BarrelEnemyProjectile>& type) {
  type.Base<EnemyProjectile>()
      .Field("Rolls", &BarrelEnemyProjectile::Rolls_)
      .Field("GravityScale", &BarrelEnemyProjectile::GravityScale_);
}

BarrelEnemyProjectile::BarrelEnemyProjectile() {
  mover_.SteepestSlope = 0.8f;
  mover_.MaxDropDistance = 10;
  mover_.Radius = 0.5f;
}

void BarrelEnemyProjectile::Move(float seconds) {
  mover_.Speed = Properties().Speed;
  mover_.GravityScale = GravityScale_;
  const RoadMover::View ahead = mover_.LookAhead(Owner());
  if (ahead.IsBlocked || mover_.IsLost()) return Dispose();
  mover_.Move(Owner(), ahead, seconds);
  if (Rolls_) Rolls_->Turn({mover_.Speed * seconds / mover_.Radius * ToDegrees, 0, 0});
}

}  // namespace Vantor::Enemies
