/*
 * Names the lane change directions and runs a follower a given distance, turning at a corner on
 * the way: it goes to the crossing, changes lanes there and spends the rest of the distance on the
 * other lane.
 */
#include "game/track/lanes/track_lane_follower.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<LaneChangeDirection> NamesOf(LaneChangeDirection) {
  using enum LaneChangeDirection;
  static constexpr std::pair<std::string_view, LaneChangeDirection> names[] = {
      {"Left", Left}, {"Right", Right}, {"ForceLeft", ForceLeft}, {"ForceRight", ForceRight}};
  return names;
}

Vec3 ITrackLaneFollower::TravelRoundCorners(float distance) {
  for (const auto side : {LaneChangeDirection::Left, LaneChangeDirection::Right}) {
    const std::optional<float> corner = GetDistanceToTurn(side);
    if (!corner || *corner < 0 || *corner > distance) continue;
    TravelForward(*corner);
    if (!CanTurnToLane(side)) continue;
    ChangeLanes(side);
    // With the corner after 3 of 5 metres, 2 remain here.
    return TravelForward(distance - *corner);
  }
  return TravelForward(distance);
}

}  // namespace Ostrel::Nembra::RunnerMode
