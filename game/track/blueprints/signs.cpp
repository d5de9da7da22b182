#include "game/track/blueprints/signs.h"

#include <algorithm>

#include "game/track/blueprints/track_segment.h"

namespace Vantor {

// Signs hang over the first metres of each fork. Forks may follow after a short stretch, so the search includes the
// next stretches.
static bool HasSignNear(const TrackSegment& stretch, Vec3 runner, int stretchesOn) {
  if (stretch.NextSegments().size() > 1) {
    constexpr float Signs = 4;  // metres from the beginning of the fork
    const Vec3 way = stretch.Owner().Position() - runner;
    return Length(way) < SightOfSigns && Dot(way, stretch.Owner().Rotation() * Forward) > -Signs;
  }
  return stretchesOn > 0 && std::ranges::any_of(stretch.NextSegments(), [&](const Ref<TrackSegment>& next) {
           return next && HasSignNear(*next, runner, stretchesOn - 1);
         });
}

bool HasSignNear(const TrackSegment& stretch, Vec3 runner) { return HasSignNear(stretch, runner, 2); }

}  // namespace Vantor
