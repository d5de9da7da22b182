#pragma once
#include <string>

#include "engine/input/touchscreen.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A finger at one moment, in inches, so that a swipe has the same length on every screen.
struct TouchSample {
  static constexpr float LowDensityScreenDPI = 160;  // also used for screens that report less

  TouchSample() = default;
  TouchSample(int touchID, TouchPhase phase, double timeReceived, Vec2 positionInches, bool inputAction);
  TouchSample(int touchID, TouchPhase phase, double timeReceived, Vec2 positionPixels, float screenDPI,
              bool inputAction);
  std::string ToString() const;

  int TouchID = 0;  // 0: none
  TouchPhase Phase = TouchPhase::None;
  double TimeReceived = 0;  // seconds of real time
  Vec2 Position{0};  // inches
  bool InputAction = false;  // true: came through the tracked action; false: made by the recogniser itself
};

}  // namespace Ostrel::Nembra::GameCore
