#pragma once
#include <random>

#include "services/backend/rewards.h"
#include "services/local/catalogue.h"

namespace services {

// The contents of chests and gifts, and the random draws from them.
class Rewards {
 public:
  Rewards(const Catalogue& catalogue, std::uint64_t seed);

  // Turns an authored gift into its possible contents, with chests inside it opened, so that the player is shown the
  // real odds. Throws FormatError if two chests in it have draws of their own.
  AvailableRewards Open(const Json& gift) const;

  // Draws from several opened gifts. Returns {"currencies": {…}, "grant": {…}} as in a change.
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
