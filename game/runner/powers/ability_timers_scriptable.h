#pragma once
#include <memory>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/routines/routine.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor {

// The timers of abilities that work in turns, one for each kind. The run's display shows them.
class AbilityTimersScriptable final : public DataAsset {
 public:
  enum class AbilityTimerType {
    Default,
    Magnet,
    SpikeResistance,
    GapResistance,
    PhaseThrough,  // nothing hurts
    ChangingHazards,
    Builder
  };
  friend EnumNames<AbilityTimerType> NamesOf(AbilityTimerType);
  enum class TimerState { Cooldown, Active };

  class Timer {
   public:
    Timer(AbilityTimerType type, int id) : AbilityType(type), Id(id) {}
    const AbilityTimerType AbilityType;
    const int Id;
    int Stack = 1;  // how many times the runner has taken the ability

    TimerState State() const { return state_; }
    void SetState(TimerState state);  // Cooldown ends the stack
    void UpdateValue(float value) { OnUpdateValue(value); }  // 0 to 1 of its time
    Event<float> OnUpdateValue;
    Event<> OnActivated;  // after a cooldown

   private:
    TimerState state_ = TimerState::Cooldown;
  };
  struct TimerTypeConfig {
    AbilityTimerType Type = AbilityTimerType::Default;
    Ref<Sprite> IconOn, IconOff;

    static void Describe(TypeBuilder<TimerTypeConfig>& type);
  };

  static void Describe(TypeBuilder<AbilityTimersScriptable>& type);

  // Ends after so many seconds of game time. Until then the timer has that state, and its value goes evenly from `from`
  // to `to`. The timer may be null.
  static Routine RunPhase(std::shared_ptr<Timer> timer, TimerState state, float seconds, float from, float to);

  std::shared_ptr<Timer> AddTimer(AbilityTimerType type);  // or gives the existing timer of that kind
  void AddStack(AbilityTimerType type);
  const TimerTypeConfig& GetTypeConfig(AbilityTimerType type) const;  // that of Default for kinds without their own
  const std::vector<std::shared_ptr<Timer>>& CurrentTimerList() const { return CurrentTimerList_; }
  void Clear() { CurrentTimerList_.clear(); }  // for a new runner

  Event<> OnUpdateMeters;  // a timer was added, or a stack has grown

 private:
  std::vector<TimerTypeConfig> TypeConfigList_;
  std::vector<std::shared_ptr<Timer>> CurrentTimerList_;
};

}  // namespace Vantor
