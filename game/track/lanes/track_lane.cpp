#include "game/track/lanes/track_lane.h"

#include "game/track/lanes/track_lane_follower.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<PathInterpolation> NamesOf(PathInterpolation) {
  using enum PathInterpolation;
  static constexpr std::pair<std::string_view, PathInterpolation> names[] = {
      {"NotSet", NotSet}, {"Linear", Linear}, {"Bezier", Bezier}};
  return names;
}

EnumNames<LaneChangeDirection> NamesOf(LaneChangeDirection) {
  using enum LaneChangeDirection;
  static constexpr std::pair<std::string_view, LaneChangeDirection> names[] = {
      {"Left", Left}, {"Right", Right}, {"ForceLeft", ForceLeft}, {"ForceRight", ForceRight}};
  return names;
}

}  // namespace Ostrel::Nembra::RunnerMode
