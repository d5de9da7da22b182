#pragma once
#include "engine/routines/routine.h"
#include "game/track/planning/track_system.h"

namespace Ostrel::Nembra::RunnerMode {

TrackSystem* RoadOfTheRun();  // null without a run
// Of the runner, or where his road begins. Null until it is loaded, and while the title is seen.
SegmentTheme* LandUnderfoot();

// For a component that follows the lands of a run:
//   StartRoutine(FollowLands(this, &Birds::OnLandChanged));
// It hears of the land where the road begins, and from then on of each one that the runner enters.
template <class T>
Routine FollowLands(T* listener, void (T::*landChanged)(Ref<SegmentTheme>)) {
  co_await Until([] { return RoadOfTheRun() != nullptr; });
  RoadOfTheRun()->OnThemeTransitioned.Add(listener, landChanged);
  co_await Until([] { return LandUnderfoot() || !RoadOfTheRun(); });
  if (LandUnderfoot()) (listener->*landChanged)(LandUnderfoot());
}

}  // namespace Ostrel::Nembra::RunnerMode
