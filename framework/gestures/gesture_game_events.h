#pragma once
#include <span>

#include "framework/gestures/gesture.h"

namespace Ostrel::Nembra::GameCore {

// Reports taps, and the beginning and end of a hold, as game events.
struct GestureGameEvents {
  // Call it once a frame with all gestures of that frame, also when there are none.
  static void ProcessGestures(std::span<const Ref<IGesture>> gestures);
  static void Reset();
};

}  // namespace Ostrel::Nembra::GameCore
