#pragma once
#include "engine/objects/component.h"
#include "engine/routines/routine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class ITimeScaleManager {
 public:
  virtual bool IsPaused() const = 0;
  virtual void SetDebugTimeScale(float timeScale) = 0;  // a factor for developers, on top of the time scale
  virtual float GetDebugTimeScale() const = 0;
  virtual void SetTimeScale(float timeScale) = 0;  // during a pause it takes effect at the end
  // Pauses are counted: the game goes on when each RequestPause has had its RequestUnpause.
  virtual void RequestPause() = 0;
  virtual void RequestUnpause() = 0;

 protected:
  ~ITimeScaleManager() = default;
};

// Keeps the game paused as long as this object exists, also if the routine that owns it is stopped.
class HeldPause {
 public:
  HeldPause();
  ~HeldPause();
  HeldPause(const HeldPause&) = delete;
};

// Time runs from a standstill to full speed within so many seconds, which helps the player back into the game.
Routine SpeedUp(float seconds);

// Only this class sets the engine's time scale. Slow motion has as many physics steps in a real second as full speed.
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
