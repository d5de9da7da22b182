/*
 * Merges rewards into the first argument: amounts are increased id by id, while lists are only
 * joined, so duplicates stay.
 */
#include "game/rewards/several_rewards.h"

namespace Vantor::Rewards {

static void AddTo(Amounts& all, const Amounts& more) {
  for (const auto& [id, amount] : more) Increase(all, id, amount);
}

// The two vectors must differ, because insert may not read from the vector it grows.
template <class T>
static void Append(std::vector<T>& all, const std::vector<T>& more) {
  all.insert(all.end(), more.begin(), more.end());
}

void AddTo(AvailableRewards& all, const AvailableRewards& more) {
  AddTo(all.Always, more.Always);
  Append(all.Sets, more.Sets);
  Append(all.OneOf, more.OneOf);
  all.Rolls += more.Rolls;
}

void AddTo(GrantedReward& all, const GrantedReward& more) {
  AddTo(all.Currencies, more.Currencies);
  AddTo(all.Items, more.Items);
  Append(all.Instances, more.Instances);
}

}  // namespace Vantor::Rewards
