#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "framework/events/game_event_data.h"
#include "game/rewards/rewards_processor.h"

namespace Vantor::Rewards {

// Shows the rewards: currencies fly to their counters, all others are unwrapped on a screen, one parcel after another.
class ShownRewards final : public Object, public RewardsProcessor {
 public:
  ShownRewards();
  const std::string& Name() const override;
  Task<> Give(Parcel parcel, Task<GrantedReward> claim) override;

 private:
  Task<GrantedReward> Book(Parcel parcel, Task<GrantedReward> claim);
  bool LetFly(const Parcel& parcel, const GrantedReward& reward);
  Task<bool> Unwrap(Parcel parcel,
                    Task<GrantedReward> claim);  // true if the currencies fly to their counters afterwards
  void Report(const Parcel& parcel, const GrantedReward& reward);
  void CountEarning(const IGameEventData* data);

  int parcels_ = 0, unwrapped_ = 0;  // number of parcels queued for unwrapping, and of those already unwrapped
  double flownAt_ = 0;  // real time at which the last flying currencies reach their counters
};

class InitializeRewardsBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor::Rewards
