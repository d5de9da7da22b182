#pragma once
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The frame rate as people can read it: the average of a stretch, a few times a second.
class SmoothFpsCalculator {
 public:
  explicit SmoothFpsCalculator(float updatesPerSecond) : updatesPerSecond_(updatesPerSecond) {}

  void UpdateFrame(bool unscaledDeltaTime);  // once a frame
  float SmoothFps() const { return smoothFps_; }  // 0 until the first stretch is over

 private:
  float updatesPerSecond_;
  int frameCount_ = 0;
  float countedTime_ = 0;  // seconds that the counted frames took
  float accumulatedTime_ = 0;  // seconds toward the next update, with what the last one left over
  float smoothFps_ = 0;
};

}  // namespace Ostrel::Nembra::GameCore
