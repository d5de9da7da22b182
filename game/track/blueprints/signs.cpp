#include "game/track/blueprints/signs.h"

#include <algorithm>

#include "game/track/blueprints/track_segment.h"

namespace Vantor {

// Signs hang over the first metres of each fork. Forks may follow after a short stretch, so the search includes the
// next stretches.
static std::optional<float> MetresToSign(const TrackSegment& stretch, Vec3 runner, int stretchesOn) {
  const auto& next = stretch.NextSegments();
  if (next.size() > 1) {
    constexpr float Signs = 4;  // metres from the beginning of the fork
    const Vec3 way = stretch.Owner().Position() - runner;
    return Dot(way, stretch.Owner().Rotation() * Forward) > -Signs ? std::optional(Length(way)) : std::nullopt;
  }
  if (stretchesOn == 0 || next.empty() || !next[0]) return std::nullopt;
  return MetresToSign(*next[0], runner, stretchesOn - 1);
}

std::optional<float> MetresToSign(const TrackSegment& stretch, Vec3 runner) { return MetresToSign(stretch, runner, 2); }

}  // namespace Vantor
