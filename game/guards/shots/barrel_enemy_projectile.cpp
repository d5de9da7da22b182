/*
 * Rolls a projectile along the road with a RoadMover instead of the straight or homing flight of
 * its base class. Each step looks ahead, ends the flight at a wall or a lost lane, and otherwise
 * moves and turns the barrel.
 */
#include "game/guards/shots/barrel_enemy_projectile.h"

#include <cmath>

#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Enemies {

void BarrelEnemyProjectile::Describe(TypeBuilder<BarrelEnemyProjectile>& type) {
  type.Base<EnemyProjectile>()
      .Field("Rolls", &BarrelEnemyProjectile::Rolls_)
      .Field("GravityScale", &BarrelEnemyProjectile::GravityScale_);
}

BarrelEnemyProjectile::BarrelEnemyProjectile() {
  mover_.SteepestSlope = 0.8f;
  mover_.MaxDropDistance = 10;
  mover_.Radius = mover_.LookHeight = 0.5f;
}

bool BarrelEnemyProjectile::IsFacingPerpendicularToPlayer() const {
  const SceneObject& runner = IRunnerGameLifetime::ActiveInstancePawn()->Owner();
  // 0.9 is the cosine of about 26 degrees. Abs makes rolling towards and away from the runner
  // equal.
  return std::abs(Dot(runner.Forward(), Owner().Forward())) < 0.9f;
}

void BarrelEnemyProjectile::Move(float seconds) {
  mover_.Speed = Properties().Speed;
  mover_.GravityScale = GravityScale_;
  mover_.ToNextLane = -2 * mover_.Speed * seconds;  // two steps back, so that it rolls on to the very end of its lane
  const RoadMover::View ahead = mover_.LookAhead(Owner());
  if (ahead.IsBlocked || mover_.IsLost()) return Dispose();
  mover_.Move(Owner(), ahead, seconds);
  // Distance divided by radius gives radians: 0.2 metres at radius 0.5 is 0.4, about 23 degrees.
  if (Rolls_) Rolls_->Turn({mover_.Speed * seconds / mover_.Radius * ToDegrees, 0, 0});
}

}  // namespace Vantor::Enemies
