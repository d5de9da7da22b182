#pragma once
#include <span>

#include "framework/gestures/gesture.h"

namespace Ostrel::Nembra::GameCore {

// Tells the game's event bus of taps, and of the beginning and the end of a hold.
struct GestureGameEvents {
  static void ProcessGestures(std::span<const Ref<IGesture>> gestures);  // all of one frame, also when there are none
  static void Reset();
};

}  // namespace Ostrel::Nembra::GameCore
