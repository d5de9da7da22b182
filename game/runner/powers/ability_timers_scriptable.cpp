/*
 * Keeps one timer for each ability type, so that displays can show its phase and stack. AddTimer
 * finds or creates a timer and raises OnUpdateMeters for a new one; RunPhase then drives it frame
 * by frame, and widgets follow through the timer's own events. Timers are shared pointers, so a
 * running phase and the list can hold the same one. GetTypeConfig supplies the icons for a type.
 */
#include "game/runner/powers/ability_timers_scriptable.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/loop/time.h"
#include "engine/routines/waiter.h"
#include "game/powers/power_ids.h"

namespace Vantor {

using Timers = AbilityTimersScriptable;

EnumNames<Timers::AbilityTimerType> NamesOf(Timers::AbilityTimerType) {
  using enum Timers::AbilityTimerType;
  static constexpr std::pair<std::string_view, Timers::AbilityTimerType> names[] = {
      {"Default", Default},
      {"Magnet", Magnet},
      {"SpikeResistance", SpikeResistance},
      {"GapResistance", GapResistance},
      {"PhaseThrough", PhaseThrough},
      {"ChangingHazards", ChangingHazards},
      {"Builder", Builder}};
  return names;
}

void Timers::TimerTypeConfig::Describe(TypeBuilder<TimerTypeConfig>& type) {
  type.Field("Type", &TimerTypeConfig::Type)
      .Field("IconOn", &TimerTypeConfig::IconOn)
      .Field("IconOff", &TimerTypeConfig::IconOff)
      .Field("PowerIds", &TimerTypeConfig::PowerIds);
}

void Timers::Describe(TypeBuilder<Timers>& type) {
  type.Field("TypeConfigList", &Timers::TypeConfigList_).Field("OnUpdateMeters", &Timers::OnUpdateMeters);
}

Timers::AbilityTimerType Timers::GetAbilityTimerTyper(int powerID) {
  switch (powerID) {
    case PowerIds::Magnet:
    case PowerIds::LongMagnet: return AbilityTimerType::Magnet;
    case PowerIds::Bridges:
    case PowerIds::LongBridges: return AbilityTimerType::SpikeResistance;
    case PowerIds::LongGap: return AbilityTimerType::GapResistance;
    default: return AbilityTimerType::Default;
  }
}

void Timers::Timer::SetState(TimerState state) {
  // The old state is kept so that OnActivated is raised only on the change from Cooldown to
  // Active. Setting Active twice raises it once.
  const TimerState before = std::exchange(state_, state);
  if (state == TimerState::Cooldown) Stack = 1;
  if (state == TimerState::Active && before != state) OnActivated();
}

// The timer is passed by value, so it stays alive between frames even if Clear empties the list
// meanwhile.
Routine Timers::RunPhase(std::shared_ptr<Timer> timer, TimerState state, float seconds, float from, float to) {
  timer->SetState(state);
  // At 0.5 of 2 seconds, a phase from 1 to 0 reports 0.75. With zero seconds the loop is skipped,
  // so nothing is divided by zero and only the state changes.
  for (float passed = 0; passed < seconds; passed += Time::Delta()) {
    timer->UpdateValue(std::lerp(from, to, passed / seconds));
    co_await NextFrame();
  }
}

std::shared_ptr<Timers::Timer> Timers::AddTimer(AbilityTimerType type) {
  const auto found = std::ranges::find(CurrentTimerList_, type, [](const auto& timer) { return timer->AbilityType; });
  if (found != CurrentTimerList_.end()) return *found;
  // Timers are only appended or cleared all at once, so the last one has the highest id. After
  // Clear, ids begin at 1 again.
  const int id = CurrentTimerList_.empty() ? 1 : CurrentTimerList_.back()->Id + 1;
  const auto timer = std::make_shared<Timer>(type, id);
  CurrentTimerList_.push_back(timer);
  OnUpdateMeters();
  return timer;
}

void Timers::AddStack(AbilityTimerType type) {
  ++AddTimer(type)->Stack;
  OnUpdateMeters();
}

const Timers::TimerTypeConfig& Timers::GetTypeConfig(AbilityTimerType type) const {
  // Static, because the method returns a reference that must outlive the call. It serves when the
  // list has neither the type nor Default.
  static const TimerTypeConfig Without;
  const TimerTypeConfig* usual = &Without;
  for (const TimerTypeConfig& config : TypeConfigList_) {
    if (config.Type == type) return config;
    if (config.Type == AbilityTimerType::Default) usual = &config;
  }
  return *usual;
}

}  // namespace Vantor
