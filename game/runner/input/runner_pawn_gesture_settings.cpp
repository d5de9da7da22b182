/*
 * Exposes the gesture fields to the data system and returns the gestures as one list, from which
 * nothing is filtered out.
 */
#include "game/runner/input/runner_pawn_gesture_settings.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerPawnGestureSettings::Describe(TypeBuilder<RunnerPawnGestureSettings>& type) {
  // Includes the fields of the base class, which would otherwise be missing from this description.
  type.Base<ModifiableOperationsProvider>()
      .Field("SwipeUp", &RunnerPawnGestureSettings::SwipeUp_)
      .Field("SwipeDown", &RunnerPawnGestureSettings::SwipeDown_)
      .Field("SwipeLeft", &RunnerPawnGestureSettings::SwipeLeft_)
      .Field("SwipeRight", &RunnerPawnGestureSettings::SwipeRight_)
      .Field("Tap", &RunnerPawnGestureSettings::Tap_)
      .Field("DoubleTap", &RunnerPawnGestureSettings::DoubleTap_)
      .Field("Hold", &RunnerPawnGestureSettings::Hold_)
      .Field("AllowMultipleGesturesPerTouch", &RunnerPawnGestureSettings::AllowMultipleGesturesPerTouch_);
}

std::vector<Ref<IGesture>> RunnerPawnGestureSettings::GetGestures() const {
  // The swipes come before the taps and Hold; changing this order changes which gesture is
  // recognised first.
  return {SwipeUp_, SwipeDown_, SwipeLeft_, SwipeRight_, Tap_, DoubleTap_, Hold_};
}

}  // namespace Ostrel::Nembra::RunnerMode
