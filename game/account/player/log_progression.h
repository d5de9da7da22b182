#pragma once
#include "game/analytics/progress_events.h"

namespace Vantor {

// Sends a progress event of a level, season or quest, after adding the player's current runner, pet and gear.
void LogProgression(Analytics::MetaPlayerProgressionEvent event);

}  // namespace Vantor
