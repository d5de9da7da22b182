/*
 * Tells what kind of reward something is from ids, set categories and the way its parts are given.
 * Tests of a whole reward go through AllOf, which puts the test for a single item or set to each
 * guaranteed and each drawn part. IsDrawn separates chance from certainty, and the RewardsCatalog
 * decides which ids are currencies.
 */
#include "game/rewards/kinds_of_rewards.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/text/text.h"
#include "game/rewards/rewards_catalog.h"
#include "services/backend/store_system.h"

namespace Vantor::Rewards {

std::string RewardIdOf(const Ware& ware) {
  const std::string* const id = Lookup(ware.Properties, "reward_id");
  return id ? *id : ware.Id;
}

// ---- a single item ----

static bool Has(std::string_view id, std::string_view part) { return Contains(ToLower(id), part); }
// The part may stand anywhere in the id and case is ignored: "Pet_Fox" and "rare_pet_fox" are
// pets, "petal" is not.
bool IsPet(std::string_view itemId) { return Has(itemId, "pet_"); }
bool IsCharacter(std::string_view itemId) { return Has(itemId, "character_"); }
bool IsGear(std::string_view itemId) { return Has(itemId, "gear_"); }
bool IsPerk(std::string_view itemId) { return Has(itemId, "perk_"); }
bool IsPet(const ItemSet& set) { return Has(set.Category, "pet"); }  // also matches "ActivePet"
bool IsCharacter(const ItemSet& set) { return EqualsIgnoringCase(set.Category, "Character"); }
bool IsPerk(const ItemSet& set) { return EqualsIgnoringCase(set.Category, "Perk"); }
bool IsGear(const ItemSet& set) { return EqualsIgnoringCase(set.Category, "Gear"); }

// ---- whole rewards ----

// True if `fits` holds for each possible part. It is called with an id or an ItemSet.
template <class F>
static bool AllOf(const AvailableRewards& rewards, F fits) {
  // Holds for a reward without parts, whatever the test, so callers that need content have to
  // check for it.
  const auto all = [&](const Amounts& gives, const std::vector<ItemSet>& sets) {
    return std::ranges::all_of(gives, [&](const auto& entry) { return fits(std::string_view(entry.first)); }) &&
           std::ranges::all_of(sets, fits);
  };
  return all(rewards.Always, rewards.Sets) &&
         std::ranges::all_of(rewards.OneOf, [&](const auto& part) { return all(part.Gives, part.Sets); });
}

bool OnlyContainsPets(const AvailableRewards& rewards) {
  // The generic lambda lets the overload for an id or for an ItemSet be chosen by the type of the
  // part.
  return AllOf(rewards, [](const auto& thing) { return IsPet(thing); });
}
bool OnlyContainsCharacters(const AvailableRewards& rewards) {
  return AllOf(rewards, [](const auto& thing) { return IsCharacter(thing); });
}
bool ContainsCharacters(const AvailableRewards& rewards) {
  // Some part is a character exactly if not all parts are something else. An empty reward
  // therefore gives false.
  return !AllOf(rewards, [](const auto& thing) { return !IsCharacter(thing); });
}
bool OnlyContainsGear(const AvailableRewards& rewards) {
  return AllOf(rewards, [](const auto& thing) { return IsGear(thing); });
}

bool IsDrawn(const AvailableRewards& rewards) { return !rewards.OneOf.empty() || !rewards.Sets.empty(); }

bool IsItAnEgg(const AvailableRewards& rewards) {
  // IsDrawn also keeps an empty reward from being an egg, as that would pass OnlyContainsPets.
  return IsDrawn(rewards) && OnlyContainsPets(rewards);  // an egg for the nest is an item, no pet
}
bool IsItAChest(std::string_view rewardId, const AvailableRewards& rewards) {
  // The id alone decides here, even if the content is guaranteed. Without it, a draw between a pet
  // and coins is a chest, while a draw among characters only is not.
  if (Has(rewardId, "_chest")) return true;
  return IsDrawn(rewards) && !OnlyContainsPets(rewards) && !OnlyContainsCharacters(rewards);
}

bool ContainsOnlyGuaranteedCurrencies(const AvailableRewards& rewards) {
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  return !IsDrawn(rewards) &&
         std::ranges::all_of(rewards.Always, [&](const auto& entry) { return catalog.IsCurrency(entry.first); });
}
bool IsItASingleCurrencyBundle(const AvailableRewards& rewards) {
  // The size has to be checked as well, because an empty reward passes the second test.
  return rewards.Always.size() == 1 && ContainsOnlyGuaranteedCurrencies(rewards);
}

std::vector<std::string> CurrenciesIn(const AvailableRewards& rewards) {
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  std::vector<std::string> codes;
  const auto add = [&](const Amounts& gives) {
    // Each code is listed once, in the order of first appearance with the guaranteed ones in
    // front.
    for (const auto& [id, amount] : gives)
      if (catalog.IsCurrency(id) && std::ranges::find(codes, id) == codes.end()) codes.push_back(id);
  };
  add(rewards.Always);
  for (const auto& part : rewards.OneOf) add(part.Gives);
  return codes;
}

std::string SerializeRewardsAmounts(const GrantedReward& reward) {
  // The ordered type keeps "reward_id" before "quantity"; the plain json type would sort the keys
  // by name.
  auto list = nlohmann::ordered_json::array();
  for (const Amounts* amounts : {&reward.Items, &reward.Currencies})
    for (const auto& [id, amount] : *amounts) list.push_back({{"reward_id", id}, {"quantity", amount}});
  return list.dump();
}

}  // namespace Vantor::Rewards
