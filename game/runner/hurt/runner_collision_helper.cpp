/*
 * Passes a collider that the runner touched to the object that answers for it, and measures
 * whether a touch was a near miss. HandleColliderEntered finds the answering object, lets it react
 * and tells the motor whether to stop. The near-miss tests keep no state: holes are measured along
 * the running direction, obstacles and ledges by height and only in the air.
 * PawnCollidedWithAutoMovementLogic uses the ledge test to choose between lifting the runner onto
 * the top and HurtAndMove.
 */
#include "game/runner/hurt/runner_collision_helper.h"

#include <cmath>

#include "framework/values/axis_aligned_rotation_utilities.h"
#include "framework/values/math_utility.h"
#include "game/enemies/enemy.h"
#include "game/runner/motion/runner_motor_helper.h"
#include "game/runner/runner_pawn.h"
#include "game/runner/states/airborne_states.h"
#include "game/track/parts/auto_movement_action_handler.h"

namespace Vantor {
namespace {

// FastFallingState is tested by itself, so it counts whether or not it derives from AirborneState.
// Without a current state both casts give null and the runner counts as grounded.
bool IsAirborne(const RunnerPawn& runner) {
  const auto* const state = runner.CurrentState();
  return dynamic_cast<const AirborneState*>(state) || dynamic_cast<const FastFallingState*>(state);
}

// The order sets the priority: an enemy first, then an auto movement handler, then whatever else
// is collidable. An enemy that is not an IRunnerPawnCollidable makes the cast null, and the search
// goes on.
IRunnerPawnCollidable* WhoAnswers(SceneObject& touched) {
  if (auto* const enemy = dynamic_cast<IRunnerPawnCollidable*>(touched.FindInParents<Enemies::IEnemy>())) return enemy;
  if (auto* const handler = touched.FindInParents<AutoMovementActionHandler>()) return handler;
  return touched.FindInParents<IRunnerPawnCollidable>();
}

}  // namespace

MotorCollisionResponse RunnerCollisionHelper::HandleColliderEntered(RunnerPawn& runner,
                                                                    const MotorCollisionInfo& info) {
  using enum MotorCollisionResponse::ResponseType;
  const Ref<Collider> collider = info.CollisionCollider();
  if (!collider || runner.Health().IsDead()) return {Ignore};
  // Decided before the collidable reacts, so nothing it does to the collider can change the
  // response. Enemies let the runner through even with a solid collider; other solid colliders
  // stop him, even if nobody answers.
  const bool passes = collider->IsTrigger() || collider->Owner().FindInParents<Enemies::IEnemy>();
  if (auto* const collidable = WhoAnswers(collider->Owner())) collidable->HandlePawnColliderEntered(runner, info);
  return {passes ? Ignore : Stop};
}

bool RunnerCollisionHelper::IsGapObstacle(const RunnerPawn& runner, const Obstacle& obstacle) {
  // One shared tag is enough. An obstacle without a source is no gap.
  return obstacle.Source &&
         obstacle.Source->TagCollection().TagBitfield().MatchesAny(runner.Settings().GapTagsBitfield());
}

bool RunnerCollisionHelper::IsNearMissForObstacle(const RunnerPawn& runner, float maxForgiveHeight, const Hit& hit,
                                                  const Obstacle& obstacle) {
  // For a gap the same limit is used as a distance along the road, not as a height.
  return IsGapObstacle(runner, obstacle) ? IsNearMissForGap(runner, maxForgiveHeight, hit, true)
                                         : IsNearMissForLaneBlocker(runner, maxForgiveHeight, hit);
}

bool RunnerCollisionHelper::IsNearMissForGap(const RunnerPawn& runner, float gapForgiveDistance, const Hit& hit,
                                             bool checkForSurfaceY) {
  if (!hit.Collider) return false;
  const Vec3 ahead = AxisAlignedRotationUtilities::ToAxisVector(runner.Transform().Forward());
  const float end = RunnerMotorHelper::GetGapChainMaxForward(hit.Point, hit.Collider.Get(), ahead, checkForSurfaceY);
  // Both values are positions along ahead, so they can be subtracted. With the hit at 10 and the
  // end of the gap chain at 10.3, the rest is 0.3, which a limit of 0.5 forgives; a rest equal to
  // the limit is not forgiven.
  return std::abs(end - Dot(hit.Point, ahead)) < gapForgiveDistance;
}

bool RunnerCollisionHelper::IsNearMissForLaneBlocker(const RunnerPawn& runner, const Hit& hit) {
  return IsNearMissForLaneBlocker(runner, runner.Settings().ObstacleMissForgivenessHeight(), hit);
}

bool RunnerCollisionHelper::IsNearMissForLaneBlocker(const RunnerPawn& runner, float maxForgiveHeight, const Hit& hit) {
  // With a top at 1.0 and the runner at 0.8, 0.2 is missing, and a limit of 0.3 forgives it. A top
  // below the runner gives a negative difference and passes any limit from 0 up.
  return hit.Collider && IsAirborne(runner) &&
         hit.Collider->WorldBounds().Max().y - runner.Position().y < maxForgiveHeight;
}

std::optional<float> RunnerCollisionHelper::IsNearMissForLedge(const RunnerPawn& runner, const Hit& hit) {
  if (!hit.Collider || !IsAirborne(runner)) return {};
  const LayerMask ground = runner.Motor().Settings().GroundHitMaskValue();
  // Takes the top of the whole stack of ground colliders, where the lane blocker test looks only
  // at the collider that was hit.
  const float top = MathUtility::GetColliderStackMaxY(hit.Collider.Get(), ground);
  if (top - runner.Position().y >= runner.Settings().EdgeMissForgivenessHeight()) return {};
  return top;
}

void RunnerCollisionHelper::PawnCollidedWithAutoMovementLogic(const MotorCollisionInfo& info,
                                                              AutoMovementActionHandler& handler, IRunnerPawn& pawn) {
  auto* const runner = dynamic_cast<RunnerPawn*>(&pawn);
  const std::optional<float> ledge = runner ? IsNearMissForLedge(*runner, info.Hit) : std::nullopt;
  // Pawns that are no RunnerPawn come here too, since they have no ledge.
  if (!ledge) return handler.HurtAndMove(pawn);
  const Vec3 position = runner->Position();
  // The skin width keeps the capsule just above the surface: a ledge at 2.0 and a skin of 0.05 put
  // him at 2.05. Only the height changes.
  runner->Transform().SetPosition({position.x, *ledge + runner->Motor().Capsule().SkinWidth(), position.z});
  // The transform was set directly, so the motor's move sensor has to be brought to the new place.
  runner->Motor().UpdateMoveSensorPosition();
}

}  // namespace Vantor
