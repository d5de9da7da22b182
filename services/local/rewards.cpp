/*
 * Turns authored gifts into their possible contents and draws from those. Open uses no randomness:
 * Add and AddChest call each other until each chest inside is replaced by what it holds. Draw
 * takes gifts that are already opened, and sends each fixed or drawn item through Give, which pays
 * currencies for copies that the player does not need. The draws share one generator, so their
 * order decides what a seed yields.
 */
#include "services/local/rewards.h"

#include <algorithm>
#include <iterator>

#include "engine/log/log.h"
#include "engine/text/text.h"
#include "services/backend/answers.h"

namespace services {

Rewards::Rewards(const Catalogue& catalogue, std::uint64_t seed)
    : catalogue_(catalogue), chests_(catalogue.File("rewards")), random_(seed) {}

static void Increase(Json& amounts, const std::string& id, std::int64_t by) {
  amounts[id] = amounts.value(id, std::int64_t{0}) + by;
}

// ---- opened up ----

static std::int64_t Few(std::int64_t count) {  // each draw takes time, so their number is limited
  if (count < 1 || count > 1000) throw engine::FormatError(std::to_string(count) + " draws at once");
  return count;
}

AvailableRewards Rewards::Open(const Json& gift) const {
  AvailableRewards opened;
  // A gift is either a chest written in place, known by one of these keys, or a plain list of ids
  // and counts.
  const bool isWrittenOut = gift.contains("always") || gift.contains("sets") || gift.contains("one_of");
  isWrittenOut ? AddChest(gift, 1, 0, opened) : Add(gift, 1, 0, opened);
  return opened;
}

void Rewards::Add(const Json& amounts, std::int64_t times, int depth, AvailableRewards& to) const {
  // The depth grows with each chest entered, so a chest that holds itself ends here and not in
  // endless recursion.
  if (depth > 5) throw engine::FormatError("A chest holds itself");
  for (const auto& [id, count] : AmountsFrom(amounts)) {
    // Chests are looked up before currencies and items. Counts multiply on the way down: 2 chests
    // of 50 coins, in a gift taken 3 times, add 300 coins.
    if (const auto chest = chests_.find(id); chest != chests_.end()) {
      AddChest(*chest, times * count, depth + 1, to);
    } else if (catalogue_.HasCurrency(id) || catalogue_.Find(id)) {
      Increase(to.Always, id, times * count);
    } else {  // the rest of the gift is still given
      engine::LogError("A gift in assets/services/ holds \"" + id + "\", which is no currency, item or chest");
    }
  }
}

void Rewards::AddChest(const Json& chest, std::int64_t times, int depth, AvailableRewards& to) const {
  if (chest.contains("always")) Add(chest["always"], times, depth, to);
  const AvailableRewards held = RewardsFrom(chest);
  for (ItemSet set : held.Sets) {
    set.Count = Few(set.Count * times);
    to.Sets.push_back(std::move(set));
  }
  if (held.OneOf.empty()) return;
  // The result has room for one list of weighted parts and one number of rolls, so a second list
  // could not be kept apart from the first.
  if (!to.OneOf.empty()) throw engine::FormatError("Two chests with draws of their own in one gift");
  // Several chests of a kind mean more rolls, not bigger prizes: 2 chests that roll 3 times roll 6
  // times.
  to.Rolls = Few(held.Rolls * times);
  for (const AvailableRewards::Part& part : held.OneOf) {
    AvailableRewards opened;
    // The part is opened once, since the rolls already count how many chests there are.
    Add(ToJson(part.Gives), 1, depth, opened);
    if (!opened.OneOf.empty() || part.Weight < 1) throw engine::FormatError("A draw within a draw, or without weight");
    opened.Sets.insert(opened.Sets.end(), part.Sets.begin(), part.Sets.end());
    to.OneOf.push_back({part.Weight, std::move(opened.Always), std::move(opened.Sets)});
  }
}

// ---- drawn ----

Json Rewards::Draw(const Json& gifts, const Owns& owns) {
  Json drawn = {{"currencies", Json::object()}, {"grant", Json::object()}};
  const auto give = [&](const Amounts& amounts, const std::vector<ItemSet>& sets) {
    for (const auto& [id, count] : amounts) Give(id, count, owns, drawn);
    for (const ItemSet& set : sets) GiveFrom(set, owns, drawn);
  };
  for (const Json& json : gifts) {
    const AvailableRewards gift = RewardsFrom(json);
    give(gift.Always, gift.Sets);
    // Without parts the sum stays 0 and the loop below is skipped: Chance needs a number above 0.
    std::size_t all = 0;
    for (const AvailableRewards::Part& part : gift.OneOf) all += part.Weight;
    for (std::int64_t roll = 0; all > 0 && roll < gift.Rolls; ++roll) {
      // With weights 5, 3 and 2 this is 0 to 9. A 6 passes the first part, leaves 1, and falls in
      // the second.
      std::size_t at = Chance(all);
      auto part = gift.OneOf.begin();
      for (; at >= static_cast<std::size_t>(part->Weight); ++part) at -= part->Weight;
      give(part->Gives, part->Sets);
    }
  }
  return drawn;
}

void Rewards::Give(const std::string& id, std::int64_t count, const Owns& owns, Json& drawn) const {
  const Catalogue::Item* const item = catalogue_.Find(id);
  if (item && item->Again.is_object()) {  // the player needs only one of them
    // An item granted earlier in the same draw counts as owned. Of 3 copies of a new item one is
    // granted and 2 are paid out; if it is owned, all 3 are.
    const std::int64_t wanted = owns(id) || drawn["grant"].contains(id) ? 0 : 1;
    for (const auto& [code, amount] : AmountsFrom(item->Again))
      if (count > wanted) Increase(drawn["currencies"], code, amount * (count - wanted));
    count = wanted;
  }
  if (count > 0) Increase(drawn[catalogue_.HasCurrency(id) ? "currencies" : "grant"], id, count);
}

void Rewards::GiveFrom(const ItemSet& set, const Owns& owns, Json& drawn) {
  std::vector<std::string> fitting;
  for (const Json& card : catalogue_.Cards()) {
    if (!engine::EqualsIgnoringCase(card["category"].get<std::string>(), set.Category)) continue;
    const auto has = [&](const std::string& name) {
      return std::ranges::find(card["sets"], Json(name)) != card["sets"].end();
    };
    // A set that names no sets takes the whole category.
    if (std::ranges::all_of(set.Sets, has)) fitting.push_back(card["id"]);
  }
  // A second copy of some items would only be worth a few gems, so those that the player lacks come first.
  const auto isNew = [&](const std::string& id) {
    return !catalogue_.Find(id)->Again.is_object() || (!owns(id) && !drawn["grant"].contains(id));
  };
  for (std::int64_t i = 0; !fitting.empty() && i < set.Count; ++i) {
    std::vector<std::string> lacking;
    // Looked up anew for each draw, because Give has just changed what is lacking. When nothing
    // is, Give pays for the copy.
    std::ranges::copy_if(fitting, std::back_inserter(lacking), isNew);
    const std::vector<std::string>& from = lacking.empty() ? fitting : lacking;
    Give(from[Chance(from.size())], 1, owns, drawn);
  }
}

}  // namespace services
