#pragma once
#include "game/names.h"
#include "game/track/runner/score_keeper.h"

namespace Vantor {

// Adds to the score of the run, and shows there how much that was, for whoever looks that way.
void GainPoints(MetricType metric, int change, Vec3 position, Vec3 forward);

}  // namespace Vantor
