#pragma once
#include "engine/routines/routine.h"
#include "game/track/planning/track_system.h"

namespace Ostrel::Nembra::RunnerMode {

TrackSystem* RoadOfTheRun();  // null if there is no run
// The theme of the stretch below the runner, or of the first stretch. Null while the theme loads or if there is no run.
SegmentTheme* LandUnderfoot();

// For a component whose look depends on the theme of the road:
//   StartRoutine(FollowLands(this, &Birds::OnLandChanged));
// `landChanged` is called with the theme where the road begins, and with each theme that the runner enters later.
template <class T>
Routine FollowLands(T* listener, void (T::*landChanged)(Ref<SegmentTheme>)) {
  co_await Until([] { return RoadOfTheRun() != nullptr; });
  RoadOfTheRun()->OnThemeTransitioned.Add(listener, landChanged);
  co_await Until([] { return LandUnderfoot() || !RoadOfTheRun(); });
  if (LandUnderfoot()) (listener->*landChanged)(LandUnderfoot());
}

}  // namespace Ostrel::Nembra::RunnerMode
