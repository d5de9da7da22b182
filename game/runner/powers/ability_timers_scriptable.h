#pragma once
#include <memory>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/routines/routine.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor {

// Timers of the abilities that gear and perks give the runner again and again, for displays. One timer for each type.
class AbilityTimersScriptable final : public DataAsset {
 public:
  enum class AbilityTimerType {
    Default,
    Magnet,
    SpikeResistance,
    GapResistance,
    PhaseThrough,  // invincibility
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
    int Stack = 1;  // number of times that the runner got the ability

    TimerState State() const { return state_; }
    void SetState(TimerState state);  // Cooldown resets Stack
    float Value() const { return value_; }  // share of the current phase, from 0 to 1
    void UpdateValue(float value) { OnUpdateValue(value_ = value); }
    Event<float> OnUpdateValue;  // the display's widget listens to it
    Event<> OnActivated;  // raised when a cooldown has ended

   private:
    TimerState state_ = TimerState::Cooldown;
    float value_ = 0;
  };
  struct TimerTypeConfig {
    AbilityTimerType Type = AbilityTimerType::Default;
    Ref<Sprite> IconOn, IconOff;
    std::vector<int> PowerIds;  // powers that this timer is for; not used

    static void Describe(TypeBuilder<TimerTypeConfig>& type);
  };

  static void Describe(TypeBuilder<AbilityTimersScriptable>& type);

  static AbilityTimerType GetAbilityTimerTyper(int powerID);  // the type for a power's timer; Default for most powers

  // Waits for `seconds` of game time. Meanwhile the timer is in `state`, and its value changes evenly from `from` to
  // `to`.
  static Routine RunPhase(std::shared_ptr<Timer> timer, TimerState state, float seconds, float from, float to);

  std::shared_ptr<Timer> AddTimer(AbilityTimerType type);  // returns the existing timer of this type, if there is one
  void AddStack(AbilityTimerType type);
  // Returns the config of Default for types without a config of their own.
  const TimerTypeConfig& GetTypeConfig(AbilityTimerType type) const;
  const std::vector<std::shared_ptr<Timer>>& CurrentTimerList() const { return CurrentTimerList_; }
  void Clear() { CurrentTimerList_.clear(); }  // call for a new runner

  Event<> OnUpdateMeters;  // raised for a new timer or a higher Stack

 private:
  std::vector<TimerTypeConfig> TypeConfigList_{
      {.Type = AbilityTimerType::Default},         {.Type = AbilityTimerType::Magnet},
      {.Type = AbilityTimerType::ChangingHazards}, {.Type = AbilityTimerType::GapResistance},
      {.Type = AbilityTimerType::PhaseThrough},    {.Type = AbilityTimerType::SpikeResistance},
      {.Type = AbilityTimerType::Builder}};
  std::vector<std::shared_ptr<Timer>> CurrentTimerList_;
};

}  // namespace Vantor
