/*
 * Builds samples whose positions are in inches and formats them for logs.
 */
#include "framework/gestures/touch_sample.h"

#include <algorithm>

#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

TouchSample::TouchSample(int touchID, TouchPhase phase, double timeReceived, Vec2 positionInches, bool inputAction)
    : TouchID(touchID), Phase(phase), TimeReceived(timeReceived), Position(positionInches), InputAction(inputAction) {}

// Converts pixels to inches, dividing by at least 160, so a screen that reports 0 causes no
// division by zero. With 320 pixels, a density of 320 gives 1 inch, and a density of 0 gives 2.
TouchSample::TouchSample(int touchID, TouchPhase phase, double timeReceived, Vec2 positionPixels, float screenDPI,
                         bool inputAction)
    : TouchSample(touchID, phase, timeReceived, positionPixels / std::max(screenDPI, LowDensityScreenDPI),
                  inputAction) {}

std::string TouchSample::ToString() const {
  return Format("ID: {0}, Phase: {1}, Time Received: {2:#.##}, Screen Pos:  {3:#.##}", TouchID, Phase, TimeReceived,
                Position);
}

}  // namespace Ostrel::Nembra::GameCore
