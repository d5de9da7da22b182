/*
 * Turns each height it is given into a change, running extremes and separate sums for climb and
 * descent, and reports them together.
 */
#include "game/runner/events/elevation_event_provider.h"

#include <algorithm>

#include "framework/events/game_event_system.h"

namespace Vantor {

void ElevationEventProvider::ElevationChanged(float currentElevation) {
  // Must precede the next line, which overwrites the old height: from 3 to 5 gives 2.
  now_.ElevationDelta = currentElevation - now_.CurrentElevation;
  now_.CurrentElevation = currentElevation;
  now_.HighestElevation = std::max(now_.HighestElevation, currentElevation);
  now_.LowestElevation = std::min(now_.LowestElevation, currentElevation);
  (now_.ElevationDelta > 0 ? now_.TotalElevationClimbed : now_.TotalElevationDescended) += now_.ElevationDelta;
  GameEventSystem::Report(GameEvents::ElevationChanged, now_);
}

}  // namespace Vantor
