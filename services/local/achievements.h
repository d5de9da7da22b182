#pragma once
#include <functional>
#include <map>
#include <vector>

#include "services/local/belongings.h"
#include "services/local/rewards.h"

namespace services {

// The players' achievements: their progress and rewards. The caller holds a transaction.
class Achievements {
 public:
  Achievements(Database& database, const Catalogue& catalogue, Rewards& rewards, Belongings& belongings);

  // All achievements but those of other seasons, with progress and the time at which each starts over.
  Json All(const std::string& user, std::int64_t now);
  // A change with "progress": amounts to add, by id. It counts for the day and the season of "began" (Unix seconds), or
  // for now. Returns what a change returns, and "achievements".
  Json Update(const std::string& user, const Json& arguments, std::int64_t now);
  // {"request", "ids", "progress"}. Adds the progress, then pays the rewards of the complete achievements among the
  // ids, each once. Returns what a change returns, and "achievements" and "reward", in which "claimed" lists the ids.
  Json Claim(const std::string& user, const Json& arguments, std::int64_t now);
  // {"request", "steps"}. Pays the achievements that were complete when their day or season ended. Each also counts
  // towards the achievement with steps of its day: the one that was begun, or else "steps". Returns the same as Claim.
  Json ClaimFormer(const std::string& user, const Json& arguments, std::int64_t now);
  // The player's current live events: [{"name", "value", "begins", "ends"}].
  Json LiveEvents(const std::string& user, std::int64_t now);
  void DeleteAll(const std::string& user);
  void Forget(const std::string& user, const std::string& category);  // for developers; an empty category means all

 private:
  struct Progress {
    std::int64_t Count = 0, ClaimTime = 0;
  };
  struct Period {  // a day or a season; progress starts over with each
    std::int64_t Number = 0, Begins = 0, Ends = 0;
  };
  class Sheet;  // the progress of one player, during one request
  void Add(Sheet& sheet, const Json& progress);
  void Fill(Sheet& sheet, const Json& first, std::int64_t amount, std::int64_t period);
  Period PeriodOf(const std::string& user, const Json& achievement, std::int64_t when);
  std::int64_t FirstDay(const std::string& user, std::int64_t when);
  const Json& Find(const std::string& id) const;
  void CountTowardsSteps(Sheet& sheet, const std::string& category, std::int64_t period, std::int64_t claims,
                         const std::string& usual);
  // Claims an achievement or a step for all periods but the current one in which it was completed. Adds its id to
  // `claimed` for each of these periods, and returns them.
  std::vector<std::int64_t> ClaimFormerPeriods(const std::string& user, const Json& part, std::int64_t current,
                                               std::int64_t now, Json& claimed);
  Json ClaimAllFormer(const std::string& user, const std::string& usual, std::int64_t now);
  // Pays the rewards of the ids that `claim` returns, once for each request id. A repeated request gets the same
  // answer, since the first one may have got lost.
  Json Pay(const std::string& user, const Json& arguments, std::int64_t now, const std::function<Json()>& claim);

  Database& database_;
  Belongings& belongings_;
  Rewards& rewards_;
  Json authored_ = Json::array(), events_ = Json::array();
  std::map<std::string, std::size_t> places_;  // in authored_, by the ids of achievements and their steps
  std::int64_t seasons_ = 1;  // number of seasons with achievements of their own; afterwards the first one comes again
};

}  // namespace services
