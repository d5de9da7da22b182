#include "services/local/rewards.h"

#include <algorithm>
#include <random>

#include "engine/text/text.h"

namespace services {

Rewards::Rewards(const Catalogue& catalogue)
    : catalogue_(catalogue), chests_(ReadAuthored("rewards", Json::object())) {}

static std::size_t Chance(std::size_t below) {
  static thread_local std::mt19937_64 random{std::random_device{}()};
  return std::uniform_int_distribution<std::size_t>(0, below - 1)(random);
}

static void Increase(Json& amounts, const std::string& id, std::int64_t by) {
  amounts[id] = amounts.value(id, std::int64_t{0}) + by;
}

Json Rewards::Draw(const Json& gift) const {
  Json drawn = {{"currencies", Json::object()}, {"grant", Json::object()}};
  Add(gift, 1, drawn);
  return drawn;
}

void Rewards::Add(const Json& gift, std::int64_t times, Json& drawn) const {
  for (const auto& [id, amount] : gift.items()) {
    const std::int64_t count = amount.get<std::int64_t>() * times;
    if (chests_.contains(id)) {
      for (std::int64_t opened = 0; opened < count; ++opened) Open(chests_[id], drawn);
    } else {
      Increase(drawn[catalogue_.HasCurrency(id) ? "currencies" : "grant"], id, count);
    }
  }
}

void Rewards::Open(const Json& chest, Json& drawn) const {
  if (chest.contains("always")) Add(chest["always"], 1, drawn);
  if (chest.contains("sets"))
    for (const Json& set : chest["sets"]) AddFromSet(set, drawn);
  if (!chest.contains("one_of")) return;
  std::size_t all = 0;
  for (const Json& part : chest["one_of"]) all += part["weight"].get<std::size_t>();
  for (int roll = 0; roll < chest.value("rolls", 1); ++roll) {
    std::size_t at = Chance(all);
    for (const Json& part : chest["one_of"]) {
      const auto weight = part["weight"].get<std::size_t>();
      if (at >= weight) {
        at -= weight;
        continue;
      }
      part.contains("set") ? AddFromSet(part["set"], drawn) : Add(part["gives"], 1, drawn);
      break;
    }
  }
}

void Rewards::AddFromSet(const Json& set, Json& drawn) const {
  std::vector<std::string> fitting;
  for (const Json& card : catalogue_.Cards()) {
    if (!engine::EqualsIgnoringCase(card["category"].get<std::string>(), set["category"].get<std::string>())) continue;
    const auto has = [&](const Json& name) { return std::ranges::find(card["sets"], name) != card["sets"].end(); };
    if (std::ranges::all_of(set["sets"], has)) fitting.push_back(card["id"]);
  }
  for (int i = 0; !fitting.empty() && i < set.value("count", 1); ++i)
    Increase(drawn["grant"], fitting[Chance(fitting.size())], 1);
}

}  // namespace services
