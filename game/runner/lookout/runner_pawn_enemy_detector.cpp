/*
 * Two components that subscribe to the motor's LaneChangeStarted when they start. One passes the
 * direction on if the motor can queue the change; the other searches the lane on that side for an
 * enemy and raises events.
 */
#include "game/runner/lookout/runner_pawn_enemy_detector.h"

#include <array>

#include "engine/physics/queries.h"
#include "framework/objects/part_of.h"
#include "game/enemies/enemy.h"
#include "game/track/building/voxel_metrics.h"

namespace Vantor {

void GetRunnerPawnLaneChanges::OnStart() {
  RunnerMotor& motor = PartOf<RunnerPawnExtension>(Owner()).Motor();
  motor.LaneChangeStarted.Add(this, [this, &motor](LaneChangeDirection direction) {
    if (motor.CanQueueLaneChange(direction)) OnLaneChange(direction);
  });
}

void RunnerPawnEnemyDetector::Describe(TypeBuilder<RunnerPawnEnemyDetector>& type) {
  type.Field("OnEnemyEnter", &RunnerPawnEnemyDetector::OnEnemyEnter)
      .Field("OnEnemyToTheLeft", &RunnerPawnEnemyDetector::OnEnemyToTheLeft, "OnEnemyLeft")
      .Field("OnEnemyToTheRight", &RunnerPawnEnemyDetector::OnEnemyToTheRight, "OnEnemyRight")
      .Field("MaxDistance", &RunnerPawnEnemyDetector::MaxDistance_)
      .Field("ObstacleLayerMask", &RunnerPawnEnemyDetector::ObstacleLayerMask_);
}

void RunnerPawnEnemyDetector::OnStart() {
  PartOf<RunnerPawnExtension>(Owner()).Motor().LaneChangeStarted.Add(
      this, [this](LaneChangeDirection direction) { CheckLaneForEnemy(!IsToTheLeft(direction)); });
}

void RunnerPawnEnemyDetector::CheckLaneForEnemy(bool isRight) {
  const SceneObject& here = Owner();
  const float lane = VoxelMetrics::LaneWidth;
  // Half sizes: 0.4 of the lane to each side keeps the box clear of the neighbouring lanes. With
  // MaxDistance_ at 3 the half length is 2 and the centre lies 2 metres ahead, so the box reaches
  // from 0 to 4 metres.
  const Vec3 extents{lane * 0.4f, 1, (MaxDistance_ + 1) / 2};  // the box begins beside the runner
  const Vec3 centre = here.Position() + here.Right() * (isRight ? lane : -lane) + here.Forward() * extents.z + Up;
  std::array<ColliderRef, 32> found;
  for (const ColliderRef& collider :
       OverlapBox(centre, extents, here.Rotation(), found, ObstacleLayerMask_->GetCombinedMask())) {
    // The collider may sit on a child of the enemy, hence the search through the parents.
    if (!collider || !collider->Owner().FindInParents<Enemies::IEnemy>()) continue;
    isRight ? OnEnemyToTheRight() : OnEnemyToTheLeft();
    // The first enemy ends the search, so several in the lane give one report, with the side's
    // event first.
    return OnEnemyEnter();
  }
}

}  // namespace Vantor
