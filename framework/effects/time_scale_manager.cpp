/*
 * Sets the speed of game time and of physics from three inputs: the wanted scale, a developer's
 * factor and a count of pause requests. While paused, new scales are only stored, and the last
 * RequestUnpause applies them.
 */
#include "framework/effects/time_scale_manager.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "framework/objects/service_locator.h"

namespace Ostrel::Nembra::GameCore {

HeldPause::HeldPause() { Services().TimeScaleManager().RequestPause(); }
HeldPause::~HeldPause() {
  // The service may be gone by now, so a null result is simply skipped.
  if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) time->RequestUnpause();
}

Routine SpeedUp(float seconds) {
  ITimeScaleManager& time = Services().TimeScaleManager();
  const double end = Time::UnscaledNow() + seconds;
  // Runs on unscaled time, since scaled time stands still at scale 0. With 2 seconds in all and
  // 1.5 left the scale is 0.25.
  for (double left; (left = end - Time::UnscaledNow()) > 0; co_await NextFrame()) {
    time.SetTimeScale(1 - static_cast<float>(left) / seconds);
  }
  time.SetTimeScale(1);
}

// Must run at full speed, since Apply multiplies this step by the scale.
void TimeScaleManager::OnCreate() { baseFixedDeltaTime_ = Time::PhysicsStep(); }

void TimeScaleManager::Apply(float timeScale) {
  timeScale = std::max(timeScale, 0.f);
  Time::SetScale(timeScale);
  Time::SetPhysicsStep(timeScale * baseFixedDeltaTime_);
}

void TimeScaleManager::SetTimeScale(float timeScale) {
  currentTimeScale_ = timeScale;
  timeScaleAfterPause_ = debugTimeScale_ * timeScale;
  if (!isPaused_) Apply(timeScaleAfterPause_);
}

void TimeScaleManager::SetDebugTimeScale(float timeScale) {
  debugTimeScale_ = timeScale;
  SetTimeScale(currentTimeScale_);
}

void TimeScaleManager::RequestPause() {
  // Only the first request saves the scale; a later one would save the pause's own 0.
  if (pauseRequests_++ > 0) return;
  timeScaleAfterPause_ = Time::Scale();
  Time::SetScale(0);
  isPaused_ = true;
}

void TimeScaleManager::RequestUnpause() {
  if (pauseRequests_ <= 0) {
    return LogError(
        "TimeScaleManager cannot process Unpause Request -- Game is not paused. Make sure all pause requests are "
        "paired with unpause requests.",
        this);
  }
  if (--pauseRequests_ > 0) return;
  isPaused_ = false;
  Apply(timeScaleAfterPause_);
}

}  // namespace Ostrel::Nembra::GameCore
