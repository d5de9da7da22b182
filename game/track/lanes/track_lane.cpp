#include "game/track/lanes/track_lane.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<PathInterpolation> NamesOf(PathInterpolation) {
  using enum PathInterpolation;
  static constexpr std::pair<std::string_view, PathInterpolation> names[] = {
      {"NotSet", NotSet}, {"Linear", Linear}, {"Bezier", Bezier}};
  return names;
}

}  // namespace Ostrel::Nembra::RunnerMode
