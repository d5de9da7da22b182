/*
 * Writes the reported touches to a text box and colours the text by whether the selected gesture
 * is among those made in the touch. It subscribes to a TouchDebugger once, when it starts, so one
 * must exist in the scenes by then; without it nothing is shown.
 */
#include "framework/gestures/debug_gesture_readout.h"

#include <algorithm>

#include "engine/scenes/scenes.h"

namespace Ostrel::Nembra::GameCore {

void DebugGestureReadout::Describe(TypeBuilder<DebugGestureReadout>& type) {
  using T = DebugGestureReadout;
  type.Field("Text", &T::Text_)
      .Field("SatisfiedRequirement", &T::SatisfiedRequirement_)
      .Field("UnsatisfiedRequirement", &T::UnsatisfiedRequirement_)
      .Field("FreezeReadoutOnGestureRecognized", &T::FreezeReadoutOnGestureRecognized_)
      .Field("SelectedGesture", &T::SelectedGesture_)
      .Field("LogFailedGesturesToConsole", &T::LogFailedGesturesToConsole_);
}

void DebugGestureReadout::OnStart() {
  if (auto* debugger = scenes->FindAny<TouchDebugger>()) debugger->OnTouchEvent.Add(this, &DebugGestureReadout::Show);
}

void DebugGestureReadout::Show(const TouchDebugger::TouchHistory& touch) {
  if (!Text_ || touch.TouchID == frozenTouch_) return;
  const auto& made = touch.AllGesturesPerformedInTouch;
  const bool satisfied = SelectedGesture_ && std::find(made.begin(), made.end(), SelectedGesture_) != made.end();
  Text_->SetText(touch.ToString());
  Text_->SetColour(satisfied ? SatisfiedRequirement_ : UnsatisfiedRequirement_);
  // Later reports of this touch now stop at the first check, so the success stays readable. A
  // touch with another ID passes that check again.
  if (satisfied && FreezeReadoutOnGestureRecognized_) frozenTouch_ = touch.TouchID;
  if (!satisfied && LogFailedGesturesToConsole_ && touch.Latest.Sample.Phase == TouchPhase::Ended)
    Log(touch.ToStringVerbose());
}

}  // namespace Ostrel::Nembra::GameCore
