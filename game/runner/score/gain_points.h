#pragma once
#include "game/names.h"
#include "game/track/runner/score_keeper.h"

namespace Vantor {

// Adds points to the score, and shows their number at a place on the road, turned to the viewer.
void GainPoints(MetricType metric, int change, Vec3 position, Vec3 forward);

}  // namespace Vantor
