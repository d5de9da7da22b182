#pragma once
#include "framework/gestures/hold.h"
#include "framework/gestures/swipe.h"
#include "framework/gestures/tap.h"
#include "game/powers/modifiable_operations.h"

namespace Ostrel::Nembra::RunnerMode {

// The gestures that steer the runner. A service.
class RunnerPawnGestureSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<RunnerPawnGestureSettings>& type);

  std::vector<Ref<IGesture>> GetGestures() const;  // in the order in which they are looked for
  bool AllowMultipleGesturesPerTouch() const { return AllowMultipleGesturesPerTouch_; }

 private:
  Ref<Swipe> SwipeUp_, SwipeDown_, SwipeLeft_, SwipeRight_;
  Ref<Tap> Tap_;
  Ref<DoubleTap> DoubleTap_;
  Ref<Hold> Hold_;
  bool AllowMultipleGesturesPerTouch_ = true;  // if not, a finger makes one gesture until it is lifted
};

}  // namespace Ostrel::Nembra::RunnerMode
