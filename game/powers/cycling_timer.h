#pragma once
#include "engine/data/event.h"
#include "game/powers/expiration_timer.h"

namespace Ostrel::Nembra::RunnerMode {

// Alternates between active phases and cooldowns. All values are seconds, or metres if `timerUnitsAreDistance`.
class CyclingTimer final : public IExpirationTimer, public ICyclingTimer {
 public:
  // With a negative cyclesToRun the timer never ends.
  CyclingTimer(bool timerUnitsAreDistance, float onDuration, float offDuration, int cyclesToRun);

  bool Paused = false;  // true: Tick does nothing
  // A step raises them in this order: OnCooldownEnd, OnCycleBegin, OnCooldownBegin, OnTimerComplete.
  Event<> OnCycleBegin, OnCooldownBegin, OnCooldownEnd;
  Event<> OnTimerComplete;  // raised once the last cycle has ended

  float PercentRemaining() const override { return IsEndless() ? 1 : RemainingDuration() / Total(); }
  float StartingDuration() const override { return IsEndless() ? 0 : Total(); }
  float RemainingDuration() const override { return IsEndless() ? 1 : Total() - passed_; }
  void Tick(const CountdownStats& stats) override { Tick(unitsAreMeters_ ? stats.Distance : stats.DeltaTime); }
  void Tick(float delta);
  bool HasExpired() const override { return !IsEndless() && RemainingDuration() <= 0; }
  void Reset() override;
  void AddDuration(float duration) override { ExtendOnDuration(duration); }
  void ExtendOnDuration(float additional) { active_ += additional; }  // lengthens each active phase
  void AddCycles(int count) { cycles_ += count; }

  int Cycles() const override { return cycles_; }
  bool UnitsAreMeters() const override { return unitsAreMeters_; }
  float DurationSinceStart() const override { return passed_; }
  int CyclesCompleted() const override { return ToCyclesCompleted(passed_, active_, cooldown_); }
  bool IsOnCooldown() const override { return GetIsOnCooldown(passed_, active_, cooldown_); }
  float PhaseDuration() const override { return phase_; }
  float ActiveDuration() const override { return active_; }
  float CooldownDuration() const override { return cooldown_; }
  float TimeUntilCooldownStarts() const override { return GetTimeUntilCooldownStarts(passed_, active_, cooldown_); }
  float TimeUntilCooldownEnds() const override { return GetTimeUntilCooldownEnds(passed_, active_, cooldown_); }

  // The same for any `value` passed since the start, and for cycles of these lengths.
  static float GetCurrentCycleTime(float value, float onDuration, float offDuration);
  static int ToCyclesCompleted(float value, float onDuration, float offDuration);
  static bool GetIsOnCooldown(float value, float onDuration, float offDuration);
  static float GetTimeUntilCooldownStarts(float value, float onDuration, float offDuration);
  static float GetTimeUntilCooldownEnds(float value, float onDuration, float offDuration);

 private:
  bool IsEndless() const { return cycles_ < 0 || (cycles_ == 0 && active_ < 0); }
  float Total() const { return (active_ + cooldown_) * static_cast<float>(cycles_); }

  bool unitsAreMeters_;
  float phase_;  // length of one active phase at the start; active_ grows when the power is stacked
  float active_, cooldown_;  // lengths in each cycle
  int cycles_;
  float passed_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
