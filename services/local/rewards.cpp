#include "services/local/rewards.h"

#include <algorithm>
#include <random>

#include "engine/text/text.h"
#include "services/backend/answers.h"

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
  Add(gift, 0, drawn);
  return drawn;
}

static std::int64_t Few(std::int64_t count) {  // of what is drawn one by one
  if (count > 1000) throw engine::FormatError(std::to_string(count) + " at once are too many");
  return count;
}

void Rewards::Add(const Json& gift, int depth, Json& drawn) const {
  for (const auto& [id, count] : AmountsFrom(gift)) {
    if (chests_.contains(id)) {
      for (std::int64_t left = Few(count); left > 0; --left) Open(chests_[id], depth + 1, drawn);
    } else {
      Increase(drawn[catalogue_.HasCurrency(id) ? "currencies" : "grant"], id, count);
    }
  }
}

void Rewards::Open(const Json& chest, int depth, Json& drawn) const {
  if (depth > 5) throw engine::FormatError("A chest holds itself");
  if (chest.contains("always")) Add(chest["always"], depth, drawn);
  if (chest.contains("sets"))
    for (const Json& set : chest["sets"]) AddFromSet(set, drawn);
  if (!chest.contains("one_of")) return;
  std::size_t all = 0;
  for (const Json& part : chest["one_of"]) all += part.at("weight").get<std::size_t>();
  for (int roll = 0; roll < Few(chest.value("rolls", 1)); ++roll) {
    std::size_t at = Chance(all);
    for (const Json& part : chest["one_of"]) {
      const auto weight = part["weight"].get<std::size_t>();
      if (at >= weight) {
        at -= weight;
        continue;
      }
      part.contains("set") ? AddFromSet(part["set"], drawn) : Add(part.at("gives"), depth, drawn);
      break;
    }
  }
}

void Rewards::AddFromSet(const Json& set, Json& drawn) const {
  std::vector<std::string> fitting;
  for (const Json& card : catalogue_.Cards()) {
    if (!engine::EqualsIgnoringCase(card["category"].get<std::string>(), set.at("category").get<std::string>()))
      continue;
    const auto has = [&](const Json& name) { return std::ranges::find(card["sets"], name) != card["sets"].end(); };
    if (std::ranges::all_of(set.at("sets"), has)) fitting.push_back(card["id"]);
  }
  for (int i = 0; !fitting.empty() && i < Few(set.value("count", 1)); ++i)
    Increase(drawn["grant"], fitting[Chance(fitting.size())], 1);
}

}  // namespace services
