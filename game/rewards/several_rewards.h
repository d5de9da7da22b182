#pragma once
#include "game/names.h"
#include "services/backend/rewards.h"

// Adds rewards to others, so that all are shown as one parcel.
namespace Vantor::Rewards {

void AddTo(AvailableRewards& all, const AvailableRewards& more);
void AddTo(GrantedReward& all, const GrantedReward& more);

}  // namespace Vantor::Rewards
