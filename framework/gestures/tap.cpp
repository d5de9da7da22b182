/*
 * Recognises single and double taps at the moment the finger lifts. A tap is judged from one
 * snapshot; a double tap applies the limits of its tap asset and also needs a former tap shortly
 * before. It finds that in the record of the previous touch, or in the timeline's history when no
 * record is passed.
 */
#include "framework/gestures/tap.h"

#include <optional>

#include "framework/gestures/touch_with_gestures.h"

namespace Ostrel::Nembra::GameCore {

void Tap::Describe(TypeBuilder<Tap>& type) {
  type.Field("MaxDuration", &Tap::MaxDuration_).Field("MaxSpeed", &Tap::MaxSpeed_);
}

bool Tap::WasGestureMadeAtSnapshot(const TouchTimeline::SnapShot& snapShot) const {
  return snapShot.Sample.Phase == TouchPhase::Ended && snapShot.TimeSinceTouchBegan() <= MaxDuration_ &&
         snapShot.VelocityMagnitude() <= MaxSpeed_;
}

bool Tap::WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures*) {
  return WasGestureMadeAtSnapshot(timeline.Latest());
}

void DoubleTap::Describe(TypeBuilder<DoubleTap>& type) {
  type.Field("Tap", &DoubleTap::Tap_).Field("MaxSecondsBetweenTaps", &DoubleTap::MaxSecondsBetweenTaps_);
}

void DoubleTap::CheckContent(const Reader& reader) const {
  if (!Tap_) reader.Inside("Tap").Complain("a double tap needs to know its tap");
}

bool DoubleTap::WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) {
  if (!Tap_) return false;
  if (!activeTouch) return WasMadeWithin(timeline);

  std::optional<double> tapped;
  // The tap is already recorded if it stands before this gesture in the recogniser's list;
  // otherwise the snapshot is judged directly, so either order works.
  if (activeTouch->ContainsGesture(*Tap_)) {
    tapped = activeTouch->GetTimeGestureWasLastPerformed(*Tap_);
  } else if (Tap_->WasGestureMadeAtSnapshot(timeline.Latest())) {
    tapped = timeline.Latest().Sample.TimeReceived;
  }
  const auto* previous = activeTouch->GetPreviousTouchReadOnly();
  // A touch that completed a double tap cannot begin another: of four quick taps, the third finds
  // a double tap before it and fails, and the fourth succeeds.
  if (!tapped || !previous || !previous->ContainsGesture(*Tap_) || previous->ContainsGesture(*this)) return false;
  return *tapped - previous->GetTimeGestureWasLastPerformed(*Tap_) <= MaxSecondsBetweenTaps_;
}

// Used without a record of the previous touch: looks for the former tap in the samples.
bool DoubleTap::WasMadeWithin(const TouchTimeline& timeline) const {
  const auto& history = timeline.GetSnapshotsByRecency();
  const TouchTimeline::SnapShot* newer = history.Peek();
  if (!newer || !Tap_->WasGestureMadeAtSnapshot(*newer)) return false;
  int pairs = 0;
  for (int back = 1; back < history.Count(); ++back) {
    const TouchTimeline::SnapShot* older = history.PeekAt(back);
    if (!Tap_->WasGestureMadeAtSnapshot(*older)) continue;
    // A tap lifted at 1.0 and a landing at 1.2 are 0.2 seconds apart. Too long a gap ends the row.
    if (newer->TimeTouchBegan - older->Sample.TimeReceived > MaxSecondsBetweenTaps_) break;
    newer = older;
    ++pairs;
  }
  return pairs % 2 == 1;  // of four taps in a row the second and the fourth are double taps
}

}  // namespace Ostrel::Nembra::GameCore
