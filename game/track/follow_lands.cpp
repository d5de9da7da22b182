/*
 * Looks up the road of the run and the theme under the runner. Null covers both no run and a theme
 * still loading, so FollowLands can poll until there is one.
 */
#include "game/track/follow_lands.h"

#include "framework/objects/service_locator.h"

namespace Ostrel::Nembra::RunnerMode {

TrackSystem* RoadOfTheRun() { return ServiceLocator::Find<TrackSystem>(); }

SegmentTheme* LandUnderfoot() {
  const TrackSystem* const road = RoadOfTheRun();
  if (!road) return nullptr;
  const auto current = road->GetCurrentTrackNode();
  const auto here = current ? current : road->GetRootLayoutNode();
  return here && here->ThemeWasLoaded() ? here->Theme().Get() : nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
