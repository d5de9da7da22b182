/*
 * Answers questions about the road with ray casts and the track's lanes, and moves objects over
 * it. RoadMover works in two steps: LookAhead collects floor, hole and wall into a View, and Move
 * uses that View to climb, follow or fall. The caller handles IsBlocked itself, since Move ignores
 * it. Several probes share one hit buffer, so values from one must be read before the next is
 * made.
 */
#include "game/guards/moves/road_probe.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/queries.h"
#include "framework/values/math_utility.h"
#include "game/layer_masks.h"
#include "game/runner/hurt/ice_slip_mechanic_helper.h"
#include "game/runner/hurt/runner_collision_helper.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/building/track_object_lifetime_manager.h"
#include "game/track/obstacles/ethereal/ethereal_surface.h"

namespace Vantor::Enemies {

Vec3 RoadProbe::NearestLanePosition(Vec3 place) {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  TrackObjectLifetimeManager* const road = run ? run->ExposeLifetimeManager() : nullptr;
  float along = 0;
  const LineSegment2* const lane = road ? road->TrackTrackLanes2().FindLaneClosestTo(place, along) : nullptr;
  return lane ? lane->GetPositionAtPercentile(along) : place;
}

Vec3 RoadProbe::OnLane(Vec3 place) {
  const Vec3 lane = NearestLanePosition(place);
  return {lane.x, place.y, lane.z};
}

// The first hit that counts is returned, so the result rests on the order in which RayCastAll
// lists the hits.
std::optional<float> RoadProbe::FloorBelow(Vec3 place, float reach) {
  const auto hits =
      RayCastAll(place, -Up, reach, MathUtility::SharedRaycastHitsBuffer, LayerMasks::Ground, Triggers::Ignore);
  for (const Hit& hit : hits) {
    const SceneObject& object = hit.Collider->Owner();
    if (!object.Find<Obstacle>() && !object.FindInParents<EtherealSurface>()) return hit.Point.y;
  }
  return {};
}

std::optional<float> RoadProbe::GapBelow(Vec3 place) {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  for (const Hit& hit : RayCastAll(place, -Up, 50, MathUtility::SharedRaycastHitsBuffer, LayerMasks::Obstacles)) {
    const auto* const obstacle = hit.Collider->Owner().Find<Obstacle>();
    if (obstacle && RunnerCollisionHelper::IsGapObstacle(runner, *obstacle)) return hit.Point.y;
  }
  return {};
}

float RoadProbe::MetersFree(Vec3 from, Vec3 forward, float farthest) {
  constexpr float Shin = 0.4f, Step = 1;  // metres
  const auto hits =
      RayCastAll(from + Up * Shin, forward, farthest, MathUtility::SharedRaycastHitsBuffer, LayerMasks::Obstacles);
  const auto obstacle =
      std::ranges::find_if(hits, [](const Hit& hit) { return hit.Collider->Owner().Find<Obstacle>(); });
  // Read before the loop, because FloorBelow fills the same shared buffer. Floor is probed only in
  // front of the obstacle: with one at 3.5 m the probes are at 1, 2 and 3 m, and a missing floor
  // at 2 m gives 2.
  const float free = obstacle == hits.end() ? farthest : obstacle->Distance;
  for (float metres = Step; metres < free; metres += Step) {
    if (!FloorBelow(from + forward * metres + Up * 3.f, 6)) return metres;
  }
  return free;
}

// Walks backwards in steps of 2 m, so the result is only that exact. Ice from 3 to 5 m behind
// gives 4.
float RoadProbe::MetersAfterIce(Vec3 place, Vec3 forward, float farthest) {
  constexpr float Step = 2, Stairs = 3;  // metres
  for (float metres = 0; metres < farthest; metres += Step) {
    const Vec3 above = place - forward * metres + Up * Stairs;
    if (IceSlipMechanicHelper::GetIceBelowPosition(above, 2 * Stairs)) return metres;
  }
  return farthest;
}

bool RoadProbe::IsWall(Vec3 from, Vec3 forward, float steepestSlope) {
  const Hit hit = RayCast(from, forward, 2, LayerMasks::Ground, Triggers::Ignore);
  // Level ground has a normal with y = 1 and gives 0, a vertical wall gives 1. A limit of 0.75 is
  // passed at about 76 degrees.
  return hit.Collider && 1 - hit.Normal.y > steepestSlope;
}

// On a straight lane the two nearest positions differ only along the movement, so the sideways
// part is near 0. Without a road they are the points themselves, which gives false. The points
// must not coincide or lie straight above each other.
bool RoadProbe::LaneTurnsAway(Vec3 from, Vec3 to) {
  const Vec3 aside = Normalized(Cross(Up, to - from));
  return std::abs(Dot(NearestLanePosition(to) - NearestLanePosition(from), aside)) > 2;
}

// ---- RoadMover ----

RoadMover::View RoadMover::LookAhead(const SceneObject& object) const {
  const Vec3 feet = object.Position() - Up * Radius, forward = object.Forward();
  View ahead;
  // Starts 1 m above the lower end, so that steps up to that height are found as well as ground
  // down to MaxDropDistance.
  const std::optional<float> floor = RoadProbe::FloorBelow(feet + Up + forward * 0.1f, 1 + MaxDropDistance);
  if (floor) ahead.Floor = *floor - feet.y;
  const std::optional<float> gap = RoadProbe::GapBelow(feet + Up * 0.5f + forward * 0.15f);
  // A hole below the floor doesn't count, such as one under a bridge. Without any floor, each hole
  // found does.
  ahead.HasGap = gap && (!floor || *gap >= *floor);
  ahead.IsBlocked = RoadProbe::IsWall(feet + Up * LookHeight, forward, SteepestSlope) ||
                    RoadProbe::LaneTurnsAway(feet, feet + forward * ToNextLane);
  return ahead;
}

void RoadMover::Move(SceneObject& object, const View& ahead, float seconds) {
  const float step = Speed * seconds;
  float rise = ahead.Floor.value_or(-MaxDropDistance);
  // At a step of 0.2 m and a slope limit of 0.75, ground up to 0.15 m lower is followed directly;
  // anything deeper starts a fall.
  if (ahead.HasGap || rise < -step * SteepestSlope) {
    fallingSpeed_ -= Gravity.y * GravityScale * seconds;
    // The larger value wins, so a fall stops at the floor instead of passing through it.
    rise = std::max(rise, -fallingSpeed_ * seconds);
    fallen_ -= rise;
  } else {
    // Clears the fallen distance too, so IsLost measures one unbroken fall and not the sum of
    // several.
    Land();
  }
  object.SetPosition(object.Position() + object.Forward() * step + Up * rise);
}

bool RoadMover::IsLost() const {
  constexpr float OutOfSight = 20;  // metres
  return fallen_ > OutOfSight;
}

}  // namespace Vantor::Enemies
