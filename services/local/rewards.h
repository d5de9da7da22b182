#pragma once
#include <random>

#include "services/backend/rewards.h"
#include "services/local/catalogue.h"

namespace services {

// What chests and gifts hold, and the luck of the draw.
class Rewards {
 public:
  Rewards(const Catalogue& catalogue, std::uint64_t seed);  // reads what is authored

  // A gift as it is authored: ids with amounts, or written out. Chests are opened up: who looks at it sees the very
  // odds that are drawn. Throws when it mixes two draws.
  AvailableRewards Open(const Json& gift) const;

  // Several gifts that were opened up. Gives {"currencies": {…}, "grant": {…}}, as a change has them.
  using Owns = std::function<bool(const std::string& id)>;
  Json Draw(const Json& gifts, const Owns& owns);

 private:
  void Add(const Json& amounts, std::int64_t times, int depth, AvailableRewards& to) const;
  void AddChest(const Json& chest, std::int64_t times, int depth, AvailableRewards& to) const;
  void Give(const std::string& id, std::int64_t count, const Owns& owns, Json& drawn) const;
  void GiveFrom(const ItemSet& set, const Owns& owns, Json& drawn);
  std::size_t Chance(std::size_t below) { return std::uniform_int_distribution<std::size_t>(0, below - 1)(random_); }

  const Catalogue& catalogue_;
  Json chests_;
  std::mt19937_64 random_;
};

}  // namespace services
