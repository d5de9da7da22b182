#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "framework/events/game_event_data.h"
#include "game/rewards/rewards_processor.h"

namespace Vantor::Rewards {

// Gives by showing: currencies fly to their counters, all else is unwrapped on a screen of its own, one gift after the
// other.
class ShownRewards final : public Object, public RewardsProcessor {
 public:
  ShownRewards();
  const std::string& Name() const override;
  Task<> Give(Gift gift, Task<GrantedReward> claim) override;

 private:
  Task<GrantedReward> Book(Gift gift, Task<GrantedReward> claim);
  static bool LetFly(const Gift& gift, const GrantedReward& reward);
  Task<bool> Unwrap(Gift gift, Task<GrantedReward> claim);  // whether currencies fly to the purses
  void Tell(const Gift& gift, const GrantedReward& reward);
  void CountEarning(const IGameEventData* data);

  int gifts_ = 0, unwrapped_ = 0;  // that came to be unwrapped, and those that were
  double flownAt_ = 0;  // real time by which the last coins are in their purse
};

class InitializeRewardsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::Rewards
