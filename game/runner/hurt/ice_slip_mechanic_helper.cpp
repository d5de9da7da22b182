/*
 * Counts the lanes in one direction that are level with the runner's ground and, unless the caller
 * says that all lanes are iced, have ice on them. It steps from lane to lane, casts rays straight
 * down at each, and stops at the first lane that fails, so lanes beyond a gap are not counted.
 */
#include "game/runner/hurt/ice_slip_mechanic_helper.h"

#include <array>
#include <cmath>
#include <optional>

#include "engine/text/text.h"
#include "game/layer_masks.h"
#include "game/runner/motion/runner_motor.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor {

static std::optional<float> GetGroundHeightBelowPosition(Vec3 centre, float height, LayerMask ground) {
  const Hit hit = RayCast(centre, -Up, height, ground);
  return hit.Collider ? std::optional(hit.Point.y) : std::nullopt;
}

bool IceSlipMechanicHelper::GetIceBelowPosition(Vec3 pawnCenter, float pawnHeight) {
  std::array<Hit, 8> buffer;
  for (const Hit& hit : RayCastAll(pawnCenter, -Up, pawnHeight, buffer, LayerMasks::Obstacles)) {
    auto* const obstacle = hit.Collider->Owner().FindInParents<Obstacle>();
    if (!hit.Collider->IsTrigger() || !obstacle || !obstacle->Traits().IsVolumetric) continue;
    // The name decides, whatever its case: "BlackIce" counts, so an ice obstacle must keep "ice"
    // in its name.
    if (Contains(ToLower(obstacle->Owner().Name()), "ice")) return true;
  }
  return false;
}

int IceSlipMechanicHelper::GetNumAdjacentIcedLanes(const RunnerMotor& motor, LaneChangeDirection direction,
                                                   bool allLanesIced) {
  constexpr int Most = 10;
  constexpr float Step = 0.125f;  // largest difference in height between two lanes, in metres
  const auto* const follower = dynamic_cast<const TrackLaneFollower2*>(motor.TrackLaneFollower());
  if (!follower) return 0;

  const LayerMask groundMask = motor.Settings().GroundHitMaskValue();
  const float height = motor.GetScaledMoveSensorHeight();
  const Vec3 centre = motor.Transform().Position() + Up * (height / 2);
  const auto ground = GetGroundHeightBelowPosition(centre, height, groundMask);

  LineSegment2* lane = follower->Lane();
  float along = follower->PercentileAlongLineSegment();
  for (int count = 0; count < Most; ++count) {
    LineSegment2* beside = nullptr;
    // The place along the lane goes in and is updated for the neighbour, where the next step
    // starts. No neighbour, or the same lane again, ends the count.
    if (!lane->ChangeLanes(direction, along, beside, along) || !beside || beside == lane) return count;
    lane = beside;
    const Vec3 place = lane->GetPositionAtPercentile(along);
    // Takes the runner's height instead of the lane's, so that all rays start level and reach
    // equally deep.
    const Vec3 there{place.x, centre.y, place.z};
    const auto groundThere = GetGroundHeightBelowPosition(there, height, groundMask);
    // No ground under both counts as level; ground under only one of them does not.
    if (ground.has_value() != groundThere.has_value()) return count;
    // Measured against the runner's own lane, not the one before: at 0.1 metres more per lane the
    // first passes and the second, at 0.2, fails.
    if (ground && std::abs(*groundThere - *ground) > Step) return count;
    if (!allLanesIced && !GetIceBelowPosition(there, height)) return count;
  }
  return Most;
}

}  // namespace Vantor
