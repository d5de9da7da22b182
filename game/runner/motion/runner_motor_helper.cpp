/*
 * Casts rays and spheres around the runner to measure a gap in the road and to find a free lane
 * for a swimming runner. FallbackSwimmingAutoMovement rules out contacts and moves that need no
 * help, then hands over to ForceSwimmingAutoMovement, which picks the lane and pushes the action
 * to the pawn. The gap and bounds queries stand apart from that path. No state is kept between
 * calls.
 */
#include "game/runner/motion/runner_motor_helper.h"

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "framework/values/axis_aligned_rotation_utilities.h"
#include "framework/values/math_utility.h"
#include "game/layer_masks.h"
#include "game/runner/motion/runner_motor.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/auto_movement_action_handler.h"
#include "game/track/parts/gap_part_template.h"
#include "game/track/runner/find_runner.h"
#include "game/track/runner/runner_pawn_action_controller.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// A BounceableGapObstacle counts as part of the gap, so the search passes over it as it does over
// triggers.
bool IsSolidPieceOfRoad(const Collider& collider) {
  if (collider.IsTrigger()) return false;
  const auto* piece = collider.Owner().FindInParents<IRunnerPawnCollidable>();
  return piece && !dynamic_cast<const BounceableGapObstacle*>(piece);
}

}  // namespace

// Steps along trackForward cell by cell, starting at referencePoint itself, and stops at the first
// solid piece. With none in 20 cells the result is the end of the search. A null initialCollider
// gives 0.
float RunnerMotorHelper::GetGapChainMaxForward(Vec3 referencePoint, const Collider* initialCollider, Vec3 trackForward,
                                               bool checkForGroundY) {
  constexpr int Cells = 20;
  constexpr float CellLength = VoxelMetrics::SurfaceVoxelSizeInMeters.z, HighestStep = 0.21f;
  if (!initialCollider) return 0;
  const float endOfSearch = Dot(referencePoint, trackForward) + Cells * CellLength;
  for (int i = 0; i < Cells; ++i) {
    Hit hits[8];
    // The ray starts one unit above the reference height and is 2 long, so it finds road up to one
    // unit above or below.
    const Vec3 above = referencePoint + trackForward * (CellLength * static_cast<float>(i)) + Up;
    for (const Hit& hit : RayCastAll(above, -Up, 2, hits, LayerMasks::Ground)) {
      if (!IsSolidPieceOfRoad(*hit.Collider)) continue;
      const float top = MathUtility::GetColliderStackMaxY(hit.Collider.Get(), LayerMasks::Ground);
      // Too high a step ends the whole search, not only this cell. With the initial top at 1.0, a
      // top at 1.2 passes and one at 1.3 returns endOfSearch.
      if (checkForGroundY && top - initialCollider->WorldBounds().Max().y > HighestStep + 1e-5f) return endOfSearch;
      const Bounds piece = hit.Collider->WorldBounds();
      const float halfLength = AxisAlignedRotationUtilities::GetValueAlongAxisSigned(piece.Extents, trackForward);
      return Dot(trackForward, piece.Centre) - halfLength;
    }
  }
  return endOfSearch;
}

bool RunnerMotorHelper::PawnColliderIntersectsBounds(const Bounds& bounds) {
  const IRunnerPawn* const runner = FindRunner();
  const auto* capsule = runner ? runner->Transform().Find<CharacterCapsule>() : nullptr;
  return capsule && capsule->WorldBounds().Overlaps(bounds);
}

void RunnerMotorHelper::FallbackSwimmingAutoMovement(IRunnerPawn& pawn, const RunnerMotor& motor,
                                                     const IRunnerPawnCollidable& pawnCollidable) {
  if (!dynamic_cast<const AutoMovementActionHandler*>(&pawnCollidable) || motor.IsLaneChanging()) return;
  const auto* const steered = dynamic_cast<const IControllable<BasePawnActions>*>(&pawn);
  // A pawn without this kind of controller gives null here and is left alone.
  const auto* const pushed = dynamic_cast<const RunnerPawnActionController*>(steered ? steered->Controller() : nullptr);
  if (!pushed) return;
  using enum StandardRunnerAction;
  for (const StandardRunnerAction way : {ForceChangeLaneLeft, ForceChangeLaneRight, Ascend, FastFall}) {
    if (pushed->Actions()[way]) return;  // already on the way out
  }
  Log(Format("[Swim] no automovement available, will try to add automovement, controller: {0}", pushed->Actions()));
  ForceSwimmingAutoMovement(pawn, motor);
}

// Right is tried first and wins when both lanes are free; if neither is, nothing is pushed.
void RunnerMotorHelper::ForceSwimmingAutoMovement(IRunnerPawn& pawn, const RunnerMotor& motor) {
  const Vec3 forward = AxisAlignedRotationUtilities::ToAxisVector(pawn.Transform().Forward());
  const Vec3 right = Cross(Up, forward) * VoxelMetrics::LaneWidth;
  const struct {
    LaneChangeDirection Direction;
    Vec3 Aside;
    StandardRunnerAction Action;
  } ways[] = {{LaneChangeDirection::Right, right, StandardRunnerAction::ForceChangeLaneRight},
              {LaneChangeDirection::Left, -right, StandardRunnerAction::ForceChangeLaneLeft}};
  for (const auto& way : ways) {
    if (!motor.CanChangeLane(way.Direction, 1)) continue;
    // Starting one unit behind the pawn's centre lets the sweep find obstacles right beside the
    // runner too.
    const Vec3 beside = pawn.Center() - forward + way.Aside;
    Hit blocker;  // a sphere also hits a collider around its start
    const bool free = SphereCast(beside, 0.1f, forward, VoxelMetrics::LaneWidth, {&blocker, 1},
                                 motor.Settings().GroundHitMaskValue(), Triggers::Ignore)
                          .empty();
    if (!free) continue;
    Log(Format("[Swim] forcing automovement: {0}", NameOfEnum(way.Action)));
    return RunnerPawnActionController::PushTo(pawn, way.Action);
  }
}

// Callers format the message before the call, even when logging is compiled out.
void RunnerMotorHelper::Log([[maybe_unused]] const std::string& message) {
#ifdef MOTOR_HELPER_LOGGING
  engine::Log(message);
#endif
}

}  // namespace Ostrel::Nembra::RunnerMode
