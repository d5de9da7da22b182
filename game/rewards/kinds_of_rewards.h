#pragma once
#include <string>
#include <string_view>

#include "game/names.h"
#include "services/backend/rewards.h"

namespace services {
struct Ware;
}

// What is known about a reward before it is opened.
namespace Vantor::Rewards {

// The id under which a ware is shown and unwrapped: its property "reward_id", else its own id.
std::string RewardIdOf(const Ware& ware);

bool IsDrawn(const AvailableRewards& rewards);  // at least a part of it is drawn by chance
bool IsItAChest(std::string_view rewardId, const AvailableRewards& rewards);
bool IsItAnEgg(const AvailableRewards& rewards);  // the pet inside is drawn by chance
bool ContainsOnlyGuaranteedCurrencies(const AvailableRewards& rewards);
bool IsItASingleCurrencyBundle(const AvailableRewards& rewards);
bool OnlyContainsPets(const AvailableRewards& rewards);
bool OnlyContainsCharacters(const AvailableRewards& rewards);
bool ContainsCharacters(const AvailableRewards& rewards);  // at least one part can be a runner
bool OnlyContainsGear(const AvailableRewards& rewards);

// For a single item or item set.
bool IsPet(std::string_view itemId);
bool IsCharacter(std::string_view itemId);
bool IsGear(std::string_view itemId);
bool IsPerk(std::string_view itemId);
bool IsPet(const ItemSet& set);
bool IsCharacter(const ItemSet& set);
bool IsGear(const ItemSet& set);
bool IsPerk(const ItemSet& set);

std::vector<std::string> CurrenciesIn(const AvailableRewards& rewards);  // all currencies that the reward can contain

// For analytics: [{"reward_id":"coins","quantity":150}], items before currencies.
std::string SerializeRewardsAmounts(const GrantedReward& reward);

}  // namespace Vantor::Rewards
