#pragma once
#include "services/local/belongings.h"
#include "services/local/rewards.h"

namespace services {

// The wares, the players' purchases of each, and the counters that fill with purchases. The caller holds a transaction.
class Sales {
 public:
  Sales(Database& database, const Catalogue& catalogue, Rewards& rewards, Belongings& belongings);

  // {"wares": […], "counters": {…}, "targets": {…}}
  Json All(const std::string& user, std::int64_t now);
  // A change with "ware". Returns what a change returns, and "reward" and "store".
  Json Buy(const std::string& user, const Json& arguments, std::int64_t now);
  void DeleteAll(const std::string& user);

  // ---- for developers ----
  // lets the player buy the ware again at once
  void EndPause(const std::string& user, const std::string& wareOrCategory);
  void ForgetPurchases(const std::string& user);  // makes sold-out wares available again
  void FillCounter(const std::string& user, const std::string& name);

 private:
  void SetCounter(const std::string& user, const std::string& name, std::int64_t count);

  Database& database_;
  Rewards& rewards_;
  Belongings& belongings_;
  Json wares_ = Json::array(), targets_ = Json::object();
};

}  // namespace services
