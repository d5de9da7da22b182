#pragma once
#include <functional>

#include "framework/events/prioritized_event.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// A value that buffs change each time it is read, those of higher priority first.
class BuffTarget {
 public:
  struct Args {
    float CurrentValue = 0;  // each buff reads and rewrites it
  };
  using Buff = PrioritizedEvent<Args>::Callback;

  explicit BuffTarget(std::function<float()> baseValue) : BaseValueFunc_(std::move(baseValue)) {}
  explicit BuffTarget(float baseValue) : BuffTarget([baseValue] { return baseValue; }) {}

  float GetBaseValue() const { return BaseValueFunc_(); }
  float GetModifiedValue() const {
    Args args{GetBaseValue()};
    ActiveBuffs_.Invoke(this, args);
    return args.CurrentValue;
  }
  operator float() const { return GetModifiedValue(); }

  // A buff that is there already keeps its priority.
  void AddBuff(Buff buff, float priority) { ActiveBuffs_.AddNotNullCheckedListener(priority, std::move(buff)); }
  void RemoveBuff(const Buff& buff) { ActiveBuffs_.RemoveListener(buff); }
  bool HasActiveBuff(const Buff& buff) const { return ActiveBuffs_.HasListener(buff); }

 private:
  std::function<float()> BaseValueFunc_;
  mutable PrioritizedEvent<Args> ActiveBuffs_;  // forgets the buffs of destroyed objects when it is read
};

}  // namespace Ostrel::Nembra::RunnerMode
