#pragma once
#include "game/analytics/progress_events.h"

namespace Vantor {

// Adds who runs, with which pet and gear, and sends it. Levels, seasons and quests report their progress through this.
void LogProgression(Analytics::MetaPlayerProgressionEvent event);

}  // namespace Vantor
