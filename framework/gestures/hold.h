#pragma once
#include "framework/gestures/gesture.h"

namespace Ostrel::Nembra::GameCore {

// A finger that rests on the screen. Recognised again in each frame as long as it rests.
class Hold final : public GestureAsset<IGesture>, public IEditorGesture {
 public:
  static void Describe(TypeBuilder<Hold>& type);
  bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) override;

 private:
  float MinDuration_ = 0;  // seconds that the finger must have rested
  float MaxSpeed_ = 0;  // highest speed of a resting finger, in inches per second
};

}  // namespace Ostrel::Nembra::GameCore
