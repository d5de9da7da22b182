#pragma once
#include "services/local/belongings.h"
#include "services/local/rewards.h"

namespace services {

// Wares, how often each player has bought them, and the counters that fill up meanwhile. Whoever calls holds a
// transaction.
class Sales {
 public:
  Sales(Database& database, Rewards& rewards, Belongings& belongings);

  // {"wares": […], "counters": {…}, "targets": {…}}
  Json All(const std::string& user, std::int64_t now);
  // A change with "ware". Gives what a change gives, and with it "reward" and "store".
  Json Buy(const std::string& user, const Json& arguments, std::int64_t now);
  void TakeAll(const std::string& user);

  // For those who want to buy again at once. False for any other procedure.
  bool DoForDevelopers(const std::string& procedure, const std::string& user, const Json& arguments);

 private:
  void SetCounter(const std::string& user, const std::string& name, std::int64_t count);

  Database& database_;
  Rewards& rewards_;
  Belongings& belongings_;
  Json wares_ = Json::array(), targets_ = Json::object();
};

}  // namespace services
