#pragma once
#include <span>
#include <vector>

#include "framework/gestures/gesture.h"
#include "framework/gestures/swipe.h"
#include "framework/gestures/tap.h"
#include "game/runner/input/runner_input_actions.h"
#include "game/track/runner/runner_pawn_actions.h"

namespace Ostrel::Nembra::RunnerMode {

// Turns the player's swipes, taps and keys into actions of the runner.
class RunnerPawnController : public IController<BasePawnActions> {
 public:
  RunnerPawnController(RunnerInputActions& inputActions, IGestureProvider& gestureProvider)
      : InputActions(&inputActions), GestureProvider(&gestureProvider) {}

  bool Finished() const override { return false; }
  RunnerPawnActions& Think(float deltaTime) override;

  Ref<RunnerInputActions> InputActions;
  Ref<IGestureProvider> GestureProvider;
  std::vector<Ref<IGesture>> LastProcessedGestures;  // the gestures of this frame

  // The first swipe among the gestures. `hasTap` tells whether a tap is among them as well.
  static SwipeDirection GetSwipePerformed(std::span<const Ref<IGesture>> gestures, bool& hasTap);
  // Whether the player asks for an action, by the expected swipe or by a key.
  static bool GetInputActionTriggered(const InputAction& inputAction, SwipeDirection performed,
                                      SwipeDirection expected) {
    return GetInputActionTriggeredOrGesture(inputAction, performed == expected);
  }
  static bool GetInputActionTriggeredOrGesture(const InputAction& inputAction, bool hasGesture) {
    return hasGesture || inputAction.Triggered();
  }

 protected:
  RunnerPawnActions CurrentActions_;

 private:
  Owned<Tap> keyTap_ = engine::Make<Tap>("KeyTap");  // the key for the pet counts as a tap wherever one is expected
};

}  // namespace Ostrel::Nembra::RunnerMode
