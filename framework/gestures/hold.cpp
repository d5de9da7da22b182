/*
 * Recognises a resting finger by adding the time since the latest sample to the gaps between
 * earlier samples, from the newest back, and by checking the speed on the way.
 */
#include "framework/gestures/hold.h"

#include <algorithm>

namespace Ostrel::Nembra::GameCore {

void Hold::Describe(TypeBuilder<Hold>& type) {
  type.Field("MinDuration", &Hold::MinDuration_).Field("MaxSpeed", &Hold::MaxSpeed_);
}

bool Hold::WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures*) {
  if (timeline.HasEnded) return false;
  double held = timeline.SecondsTouchHeldWithoutSample;
  float highestSpeed = 0;
  const auto& history = timeline.GetSnapshotsByRecency();
  // No walk through the history is needed when the rest alone is long enough, whatever the speed
  // before it, or when the touch has only begun.
  const bool isClear = held >= MinDuration_ || timeline.Latest().Sample.Phase == TouchPhase::Began;
  for (int back = 0; !isClear && back + 1 < history.Count(); ++back) {
    const TouchTimeline::SnapShot &newer = *history.PeekAt(back), &older = *history.PeekAt(back + 1);
    highestSpeed = std::max(highestSpeed, newer.VelocityMagnitude());
    if (highestSpeed > MaxSpeed_ || held >= MinDuration_) break;
    held += newer.Sample.TimeReceived - older.Sample.TimeReceived;
    if (older.Sample.Phase == TouchPhase::Began) break;
  }
  return held >= MinDuration_ && highestSpeed <= MaxSpeed_;
}

}  // namespace Ostrel::Nembra::GameCore
