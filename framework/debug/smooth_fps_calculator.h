#pragma once
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A readable frame rate: the mean over a short interval, updated `updatesPerSecond` times a second.
class SmoothFpsCalculator {
 public:
  explicit SmoothFpsCalculator(float updatesPerSecond) : updatesPerSecond_(updatesPerSecond) {}

  void UpdateFrame(bool unscaledDeltaTime);  // once a frame
  float SmoothFps() const { return smoothFps_; }  // 0 until the first interval is over

 private:
  float updatesPerSecond_;
  int frameCount_ = 0;
  float countedTime_ = 0;  // seconds that the counted frames took
  float accumulatedTime_ = 0;  // seconds towards the next update, including the rest from the last one
  float smoothFps_ = 0;
};

}  // namespace Ostrel::Nembra::GameCore
