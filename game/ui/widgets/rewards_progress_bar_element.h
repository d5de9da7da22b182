#pragma once

namespace Vantor::Rewards {

// One step of a reward track: out of reach, waiting to be claimed, or claimed.
enum class RewardsProgressBarElementState { Locked, Unlocked, Claimed };

}  // namespace Vantor::Rewards
