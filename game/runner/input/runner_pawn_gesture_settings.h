#pragma once
#include "framework/gestures/hold.h"
#include "framework/gestures/swipe.h"
#include "framework/gestures/tap.h"
#include "game/powers/modifiable_operations.h"

namespace Ostrel::Nembra::RunnerMode {

// The gestures for the runner's actions. A service.
class RunnerPawnGestureSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<RunnerPawnGestureSettings>& type);

  std::vector<Ref<IGesture>> GetGestures() const;  // in the order of recognition
  bool AllowMultipleGesturesPerTouch() const { return AllowMultipleGesturesPerTouch_; }

 private:
  Ref<Swipe> SwipeUp_, SwipeDown_, SwipeLeft_, SwipeRight_;
  Ref<Tap> Tap_;
  Ref<DoubleTap> DoubleTap_;
  Ref<Hold> Hold_;
  bool AllowMultipleGesturesPerTouch_ = true;  // false: one gesture until the finger is lifted
};

}  // namespace Ostrel::Nembra::RunnerMode
