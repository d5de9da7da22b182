/*
 * Derives phase, completed cycles and expiry from a single running total, so no phase state is
 * stored. Tick compares the state before and after a step to decide which events to raise.
 */
#include "game/powers/cycling_timer.h"

#include <algorithm>
#include <cmath>

namespace Ostrel::Nembra::RunnerMode {

CyclingTimer::CyclingTimer(bool timerUnitsAreDistance, float onDuration, float offDuration, int cyclesToRun)
    : unitsAreMeters_(timerUnitsAreDistance),
      phase_(onDuration),
      active_(onDuration),
      cooldown_(offDuration),
      cycles_(cyclesToRun) {}

void CyclingTimer::Tick(float delta) {
  if (Paused) return;
  // The total is 0 again after Reset, so the next step raises OnCycleBegin once more.
  const bool isFirst = passed_ == 0 && delta > 0, rested = IsOnCooldown(), wasOver = HasExpired();
  const int completed = CyclesCompleted();
  passed_ += delta;
  // Only the two ends of the step are compared, so a step that jumps over a whole cooldown raises
  // no cooldown events.
  const bool rests = IsOnCooldown(), isOver = HasExpired();
  if (rested && !rests) OnCooldownEnd();
  // The end of the last cycle also raises the completed count, but no new cycle begins then.
  if (isFirst || (CyclesCompleted() > completed && !isOver)) OnCycleBegin();
  if (!rested && rests) OnCooldownBegin();
  if (!wasOver && isOver) OnTimerComplete();
}

void CyclingTimer::Reset() {
  passed_ = 0;
  Paused = false;
}

float CyclingTimer::GetCurrentCycleTime(float value, float onDuration, float offDuration) {
  const float period = onDuration + offDuration;
  if (period == 0) return 0;
  const float cycles = value / period;
  // With 5 on and 3 off, a value of 22 is 2.75 periods of 8, which leaves 6 in the current cycle.
  return period * (cycles - std::floor(cycles));
}

int CyclingTimer::ToCyclesCompleted(float value, float onDuration, float offDuration) {
  const float period = onDuration + offDuration;
  return period == 0 ? 0 : static_cast<int>(std::floor(value / period));
}

bool CyclingTimer::GetIsOnCooldown(float value, float onDuration, float offDuration) {
  // At exactly onDuration the phase still counts as active.
  return GetTimeUntilCooldownStarts(value, onDuration, offDuration) < 0;
}

float CyclingTimer::GetTimeUntilCooldownStarts(float value, float onDuration, float offDuration) {
  return onDuration - GetCurrentCycleTime(value, onDuration, offDuration);
}

float CyclingTimer::GetTimeUntilCooldownEnds(float value, float onDuration, float offDuration) {
  // During the active phase this is capped at the full cooldown. With 5 on and 3 off, a value of
  // 18 gives min(3, 6) = 3, and 22 gives min(3, 2) = 2.
  return std::min(offDuration, onDuration + offDuration - GetCurrentCycleTime(value, onDuration, offDuration));
}

}  // namespace Ostrel::Nembra::RunnerMode
