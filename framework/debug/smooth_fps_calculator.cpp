/*
 * Counts frames and their time until an interval has passed, then publishes their mean rate.
 */
#include "framework/debug/smooth_fps_calculator.h"

#include <cmath>

#include "engine/loop/time.h"

namespace Ostrel::Nembra::GameCore {

void SmoothFpsCalculator::UpdateFrame(bool unscaledDeltaTime) {
  const float seconds = unscaledDeltaTime ? Time::UnscaledDelta() : Time::Delta();
  const float window = 1 / updatesPerSecond_;
  ++frameCount_;
  countedTime_ += seconds;
  accumulatedTime_ += seconds;
  if (accumulatedTime_ <= window) return;
  // For example, 30 frames in 0.6 seconds give 50.
  smoothFps_ = frameCount_ / countedTime_;
  frameCount_ = 0;
  countedTime_ = 0;
  // Carries the overshoot on, so updates keep their pace: with a window of 0.5, 0.6 leaves 0.1.
  accumulatedTime_ = std::fmod(accumulatedTime_, window);
}

}  // namespace Ostrel::Nembra::GameCore
