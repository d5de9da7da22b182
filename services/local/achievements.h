#pragma once
#include <functional>

#include "services/local/belongings.h"
#include "services/local/rewards.h"

namespace services {

// What players can reach step by step, how far they are, and what they get for it. Whoever calls holds a transaction.
class Achievements {
 public:
  Achievements(Database& database, Rewards& rewards, Belongings& belongings);

  // As authored, with progress, and when each starts over. Those of other seasons are left out.
  Json All(const std::string& user, std::int64_t now);
  // A change with "progress": amounts to add by id. It counts for the day and the season of "began", else for now.
  // Gives what the change gives, and with it "achievements".
  Json Update(const std::string& user, const Json& arguments, std::int64_t now);
  // {"request", "ids", "progress"}. Once the progress is added, what is complete and not claimed yet pays its reward,
  // once. Gives what a change gives, and with it "achievements" and "reward".
  Json Claim(const std::string& user, const Json& arguments, std::int64_t now);
  // {"request", "steps"}. Pays what was complete when its day or season ended and nobody had claimed. Each counts
  // towards the steps of its day, as if it had been claimed in time: those of the achievement "steps", unless the day
  // has begun others. Gives the same.
  Json ClaimFormer(const std::string& user, const Json& arguments, std::int64_t now);
  // What goes on now for this player: {"name", "value", "begins", "ends"}.
  Json LiveEvents(const std::string& user, std::int64_t now);
  void TakeAll(const std::string& user);
  void Forget(const std::string& user, const std::string& category);  // for developers; an empty one is all

 private:
  struct Progress {
    std::int64_t Count = 0, ClaimTime = 0;
  };
  struct Period {  // an achievement starts over with each
    std::int64_t Number = 0, Begins = 0, Ends = 0;
  };
  void Add(const std::string& user, const Json& progress, std::int64_t when);
  Progress Of(const std::string& user, const Json& achievement, std::int64_t period);
  void Store(const std::string& user, const Json& achievement, const Progress& progress, std::int64_t period);
  Period PeriodOf(const std::string& user, const Json& achievement, std::int64_t when);
  std::int64_t FirstDay(const std::string& user, std::int64_t when);
  const Json& Find(const std::string& id) const;
  void CountTowardsSteps(const std::string& user, const std::string& category, std::int64_t period, std::int64_t claims,
                         const std::string& usual);
  // Pays once for each request, and tells the same to whoever asks again because the answer got lost.
  Json Pay(const std::string& user, const Json& arguments, std::int64_t now, const std::function<Json()>& findGifts);

  Database& database_;
  Belongings& belongings_;
  Rewards& rewards_;
  Json authored_ = Json::array(), events_ = Json::array();
  std::int64_t seasons_ = 1;  // that have achievements of their own, before they come again
};

}  // namespace services
