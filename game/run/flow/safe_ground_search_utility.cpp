/*
 * Picks the spot where a fallen runner gets up and clears it of guards and obstacles. Spawn points
 * for guards are filtered by distance and by a walk along the lane ahead; the nearest one left
 * wins, with clear ground as the fallback. Both public functions use the active runner and its
 * ReviveSettings unchecked, so a runner must exist when they are called.
 */
#include "game/run/flow/safe_ground_search_utility.h"

#include <array>

#include "engine/physics/queries.h"
#include "game/enemies/spawn_point.h"
#include "game/guards/enemy_body.h"
#include "game/guards/moves/road_probe.h"
#include "game/runner/revive/clear_ground.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"
#include "game/track/building/track_object_lifetime_manager.h"
#include "game/track/lanes/track_lane_follower_2.h"

namespace Vantor {

// Whether the road ahead has no hole, no wall and no end: the protection after a revive saves from none of them.
static bool LeadsOn(const Enemies::SpawnPoint& place) {
  constexpr float Reach = 20, Step = 1, Steepest = 0.75f;  // metres; slope
  const auto& lanes = IRunnerGameLifetime::ActiveInstance()->ExposeLifetimeManager()->TrackTrackLanes2();
  TrackLaneFollower2 lane(lanes, place.Position);
  // Takes 20 steps of 1 m, so the probes stand 1 m to 20 m ahead of the place, and the first
  // failure rejects it.
  for (float metres = 0; metres < Reach; metres += Step) {
    if (!lane.LeadsOn(Step)) return false;
    const Vec3 feet = lane.TravelRoundCorners(Step);
    // Starting 3 m above the feet still finds a floor that lies somewhat higher than the lane.
    if (!Enemies::RoadProbe::FloorBelow(feet + Up * 3.f, 6)) return false;
    if (Enemies::RoadProbe::IsWall(feet + Up, lane.Tangent(), Steepest)) return false;
  }
  return true;
}

Vec3 SafeGroundSearchUtility::FindSafeReviveLocation(Vec3 searchOrigin) {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  const auto place = Enemies::SpawnPointSearch(searchOrigin)
                         .AddMinDistanceRequirement(runner.ReviveSettings->MinSearchDistance)
                         .AddMaxDistanceRequirement(runner.ReviveSettings->MaxSearchDistance)
                         .Where(&LeadsOn)
                         .GetNearest();
  // Before a corner there may be no such place ahead. At the place of the fall the runner would only fall again.
  const Vec3 found = place ? Enemies::RoadProbe::OnLane(place->Position) : FindClearGround(runner);
  // Clearing waits until the spot is final, so the fallback is cleared as well.
  KillAnyHazardsAtPoint(found);
  return found;
}

void SafeGroundSearchUtility::KillAnyHazardsAtPoint(Vec3 point) {
  const auto& mask = IRunnerGameLifetime::ActiveInstancePawn()->ReviveSettings->HazardMask;
  // The buffer holds 32 colliders. Without a HazardMask all layers are searched, and the component
  // tests below pick out guards and obstacles.
  std::array<ColliderRef, 32> found;
  for (const ColliderRef& collider :
       OverlapBox(point, Vec3(1.5f), NoRotation, found, mask ? mask->GetCombinedMask() : AllLayers)) {
    if (!collider) continue;
    // Searches the parents too, since a collider may sit on a child of the guard's object.
    if (auto* const guard = collider->Owner().FindInParents<Enemies::EnemyBody>()) {
      Damage damage(0);
      guard->TakeFatalDamage(std::move(damage.WithExtensionData(Enemies::EnemyDamagedReason::Environment)));
    } else if (auto* const obstacle = collider->Owner().Find<Obstacle>()) {
      DestroyObstacleHelper::DestroySafe(*obstacle, true);
    }
  }
}

}  // namespace Vantor
