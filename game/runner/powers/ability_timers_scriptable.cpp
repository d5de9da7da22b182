#include "game/runner/powers/ability_timers_scriptable.h"

#include <algorithm>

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
      .Field("IconOff", &TimerTypeConfig::IconOff);
}

void Timers::Describe(TypeBuilder<Timers>& type) { type.Field("TypeConfigList", &Timers::TypeConfigList_); }

void Timers::Timer::SetState(TimerState state) {
  state_ = state;
  if (state == TimerState::Cooldown) Stack = 1;
}

std::shared_ptr<Timers::Timer> Timers::AddTimer(AbilityTimerType type) {
  const auto found = std::ranges::find(CurrentTimerList_, type, [](const auto& timer) { return timer->AbilityType; });
  if (found != CurrentTimerList_.end()) return *found;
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
  static const TimerTypeConfig Without;
  const TimerTypeConfig* usual = &Without;
  for (const TimerTypeConfig& config : TypeConfigList_) {
    if (config.Type == type) return config;
    if (config.Type == AbilityTimerType::Default) usual = &config;
  }
  return *usual;
}

}  // namespace Vantor
