#pragma once
#include <string>

#include "engine/input/touchscreen.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// One finger at one moment, measured so that a swipe is as long on every screen.
struct TouchSample {
  static constexpr float LowDensityScreenDPI = 160;  // what claims less counts as this

  TouchSample() = default;
  TouchSample(int touchID, TouchPhase phase, double timeReceived, Vec2 positionInches, bool inputAction);
  TouchSample(int touchID, TouchPhase phase, double timeReceived, Vec2 positionPixels, float screenDPI,
              bool inputAction);
  std::string ToString() const;

  int TouchID = 0;  // 0: none
  TouchPhase Phase = TouchPhase::None;
  double TimeReceived = 0;  // seconds of real time
  Vec2 Position{0};  // inches
  bool InputAction = false;  // came through the tracked action, not from the recogniser itself
};

}  // namespace Ostrel::Nembra::GameCore
