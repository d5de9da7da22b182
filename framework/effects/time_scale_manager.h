#pragma once
#include "engine/objects/component.h"
#include "engine/routines/routine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class ITimeScaleManager {
 public:
  virtual bool IsPaused() const = 0;
  virtual void SetDebugTimeScale(float timeScale) = 0;  // the developers' factor on everything
  virtual float GetDebugTimeScale() const = 0;
  virtual void SetTimeScale(float timeScale) = 0;  // in a pause, for after it
  // Counted: each party unpauses what it has paused, whatever the others do.
  virtual void RequestPause() = 0;
  virtual void RequestUnpause() = 0;

 protected:
  ~ITimeScaleManager() = default;
};

// From standstill to full speed, so that whoever plays finds back into it.
Routine SpeedUp(float seconds);

// The only one who sets the engine's time scale. Physics takes as many steps in slow motion as at full speed.
class TimeScaleManager final : public Component, public ITimeScaleManager {
 public:
  void OnCreate() override;
  bool IsPaused() const override { return isPaused_; }
  void SetDebugTimeScale(float timeScale) override;
  float GetDebugTimeScale() const override { return debugTimeScale_; }
  void SetTimeScale(float timeScale) override;
  void RequestPause() override;
  void RequestUnpause() override;

 private:
  void Apply(float timeScale);

  int pauseRequests_ = 0;
  float currentTimeScale_ = 1;
  float timeScaleAfterPause_ = 1;
  float debugTimeScale_ = 1;
  float baseFixedDeltaTime_ = 0;  // seconds of a physics step at full speed
  bool isPaused_ = false;
};

}  // namespace Ostrel::Nembra::GameCore
