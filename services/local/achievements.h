#pragma once
#include "services/local/belongings.h"
#include "services/local/rewards.h"

namespace services {

// What players can reach step by step, how far they are, and what they get for it. Whoever calls holds a transaction.
class Achievements {
 public:
  Achievements(Database& database, Rewards& rewards, Belongings& belongings);

  Json All(const std::string& user, std::int64_t now);  // as authored, with progress
  // A change with "progress": amounts to add by id. Gives what the change gives, and with it "achievements".
  Json Update(const std::string& user, const Json& arguments, std::int64_t now);
  // {"request", "ids", "progress"}. Once the progress is added, what is complete and not claimed yet pays its reward,
  // once. Gives what a change gives, and with it "achievements" and "reward".
  Json Claim(const std::string& user, const Json& arguments, std::int64_t now);
  void TakeAll(const std::string& user);

 private:
  struct Progress {
    std::int64_t Count = 0, ClaimTime = 0;
  };
  void Add(const std::string& user, const Json& progress, std::int64_t now);
  Progress Of(const std::string& user, const Json& achievement, std::int64_t now);
  void Store(const std::string& user, const Json& achievement, const Progress& progress, std::int64_t now);
  std::int64_t PeriodOf(const std::string& user, const Json& achievement,
                        std::int64_t now);  // it starts over with each
  const Json* Find(const std::string& id) const;

  Database& database_;
  Belongings& belongings_;
  Rewards& rewards_;
  Json authored_ = Json::array();
};

}  // namespace services
