#pragma once
#include <memory>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor {

// The runner's abilities that come and go, for displays: there is one timer of each kind.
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
    int Stack = 1;  // how many times it was taken

    TimerState State() const { return state_; }
    void SetState(TimerState state);  // it rests: that ends the stack
    void UpdateValue(float value) { OnUpdateValue(value); }  // 0 to 1 of its time
    Event<float> OnUpdateValue;  // its widget

   private:
    TimerState state_ = TimerState::Cooldown;
  };
  struct TimerTypeConfig {
    AbilityTimerType Type = AbilityTimerType::Default;
    Ref<Sprite> IconOn, IconOff;

    static void Describe(TypeBuilder<TimerTypeConfig>& type);
  };

  static void Describe(TypeBuilder<AbilityTimersScriptable>& type);

  std::shared_ptr<Timer> AddTimer(AbilityTimerType type);  // the one there is, or a new one
  void AddStack(AbilityTimerType type);
  const TimerTypeConfig& GetTypeConfig(AbilityTimerType type) const;  // the usual one for kinds without their own
  const std::vector<std::shared_ptr<Timer>>& CurrentTimerList() const { return CurrentTimerList_; }
  void Clear() { CurrentTimerList_.clear(); }  // for a new runner

  Event<> OnUpdateMeters;  // there is another one, or a higher stack

 private:
  std::vector<TimerTypeConfig> TypeConfigList_;
  std::vector<std::shared_ptr<Timer>> CurrentTimerList_;
};

}  // namespace Vantor
