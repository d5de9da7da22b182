#pragma once
#include "framework/gestures/gesture.h"

namespace Ostrel::Nembra::GameCore {

// A finger that rests on the screen. Made again in every frame for as long as it does.
class Hold final : public GestureAsset<IGesture>, public IEditorGesture {
 public:
  static void Describe(TypeBuilder<Hold>& type);
  bool WasGestureMade(const TouchTimeline& timeline, IReadOnlyTouchWithGestures* activeTouch) override;

 private:
  float MinDuration_ = 0;  // seconds that the finger must have rested
  float MaxSpeed_ = 0;  // inches a second that still count as resting
};

}  // namespace Ostrel::Nembra::GameCore
