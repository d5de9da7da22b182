/*
 * Scans a box ahead of the runner each frame and sorts what it finds into enemies, power pickups
 * and obstacles. OnUpdate calls Look, which clears the old results with Forget, fills the shared
 * configuration and leaves OnUpdate to copy EnemyInFront to the runner.
 */
#include "game/runner/lookout/front_enemies_detector.h"

#include <array>
#include <cmath>

#include "engine/physics/queries.h"
#include "framework/objects/part_of.h"
#include "game/enemies/enemy.h"
#include "game/runner/runner_pawn.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/gifts/power_pickup.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor {

void FrontEnemiesDetectorConfiguration::Describe(TypeBuilder<FrontEnemiesDetectorConfiguration>& type) {
  type.Field("Offset", &FrontEnemiesDetectorConfiguration::Offset)
      .Field("MinDistance", &FrontEnemiesDetectorConfiguration::MinDistance)
      .Field("MaxDistance", &FrontEnemiesDetectorConfiguration::MaxDistance)
      .Field("LayerMask", &FrontEnemiesDetectorConfiguration::LayerMask);
}

void FrontEnemiesDetector::OnUpdate() {
  auto& runner = PartOf<RunnerPawn>(Owner());
  if (!runner.RunStarted()) return;
  Look();
  runner.HasEnemyInFront = Configuration_->EnemyInFront;
}

// The results live in a shared asset, so without this they would outlast the objects seen, and
// even the detector.
void FrontEnemiesDetector::Forget() {
  auto& seen = *Configuration_;
  seen.PowerPickupInFront = seen.EnemyInFront = seen.EnemyInDiagonal = seen.ObstacleInFront = false;
  seen.DistanceToNearestObstacle = 0;
}

void FrontEnemiesDetector::Look() {
  Forget();
  auto& seen = *Configuration_;
  const SceneObject& runner = Owner();
  const float lane = VoxelMetrics::LaneWidth, length = seen.MaxDistance - seen.MinDistance;
  const Vec3 start = runner.Position() + runner.Rotation() * seen.Offset;
  // With distances of 5 and 20, length is 15 and the centre lies 12.5 ahead; half a length to
  // either side gives 5 to 20 again.
  const Vec3 centre = start + runner.Forward() * (seen.MinDistance + length / 2) + Up * 1.5f;
  const Vec3 extents{lane * 1.4f, 1.5f, length / 2};

  std::array<ColliderRef, 64> found;
  for (const ColliderRef& collider :
       OverlapBox(centre, extents, runner.Rotation(), found, seen.LayerMask->GetCombinedMask())) {
    if (!collider) continue;
    const SceneObject& object = collider->Owner();
    const Vec3 way = collider->WorldBounds().Centre - start;
    // Judged by the centre of the collider, so a wide object belongs to the lane its middle is in.
    const bool inLane = std::abs(Dot(way, runner.Right())) < lane / 2;
    if (object.FindInParents<Enemies::IEnemy>()) {
      (inLane ? seen.EnemyInFront : seen.EnemyInDiagonal) = true;
    } else if (inLane && object.FindInParents<PowerPickup>()) {
      seen.PowerPickupInFront = true;
    } else if (inLane && object.FindInParents<Obstacle>()) {
      const float distance = Dot(way, runner.Forward());
      // The flag lets the first obstacle replace the 0 set by Forget. Of obstacles at 12 and 8,
      // first 12 is stored, then 8.
      if (!seen.ObstacleInFront || distance < seen.DistanceToNearestObstacle) seen.DistanceToNearestObstacle = distance;
      seen.ObstacleInFront = true;
    }
  }
}

}  // namespace Vantor
