#pragma once
#include "game/names.h"
#include "game/track/runner/score_keeper.h"

namespace Vantor {

// Counts a change, such as two coins or 50 points. What it adds to the score is that times the score multiplier, and is
// shown as a number at a place on the road, turned to the viewer.
void GainPoints(MetricType metric, int change, Vec3 position, Vec3 forward);

}  // namespace Vantor
