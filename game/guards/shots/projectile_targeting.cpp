/*
 * Answers a launcher's questions about the active runner: whether he can be hit, whether he is in
 * the guard's zone, and where he is and how he moves.
 */
#include "game/guards/shots/projectile_targeting.h"

#include <cmath>

#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Enemies {

bool PawnTargeting::CanBeHit() const {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  return runner.Enabled() && (!runner.Health().IsDead() || IgnorePawnDeathState);
}

bool PawnTargeting::HasTarget() const {
  if (!CanBeHit() || !Source) return false;
  const SceneObject& runner = IRunnerGameLifetime::ActiveInstancePawn()->Owner();
  // In the guard's own axes, x is the sideways offset and y the height, whichever way the road
  // turns.
  const Vec3 place = Source->LocalPoint(runner.Position());
  const auto isWithin = [](float offset, float size) { return size == 0 || std::abs(offset) < size / 2; };
  // The absolute value accepts a runner who faces the guard as well as one who runs the same way,
  // each within 60 degrees. After a right-angled corner the product is about 0.
  return isWithin(place.x, TargetingZoneWidth) && isWithin(place.y, TargetingZoneHeight) &&
         (IgnoreTargetDirection || std::abs(Dot(runner.Forward(), Source->Forward())) >= 0.5f);
}

Vec3 PawnTargeting::GetTargetCurrentPosition() const {
  return IRunnerGameLifetime::ActiveInstancePawn()->Position() + Up;
}

Vec3 PawnTargeting::GetTargetVelocity() const {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  return runner.Owner().Forward() * runner.ForwardSpeed();
}

Ref<SceneObject> PawnTargeting::GetOptionalTargetTransform() const {
  return &IRunnerGameLifetime::ActiveInstancePawn()->Owner();
}

}  // namespace Vantor::Enemies
