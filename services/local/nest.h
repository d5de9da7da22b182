#pragma once
#include <functional>

#include "services/local/belongings.h"
#include "services/local/rewards.h"

namespace services {

// The players' nests: places in which eggs wait until they can be opened. The caller holds a transaction.
class Nest {
 public:
  Nest(Database& database, const Catalogue& catalogue, Rewards& rewards, Belongings& belongings);

  // {"slots": […], "active": 2, "max": 4, "cost": {…}, "waiting": […], "videos": {…}}
  Json All(const std::string& user, std::int64_t now);
  void DeleteAll(const std::string& user);
  void BeginVideos(const std::string& user, std::int64_t now);  // begins a new period if the former one is over

  // Each of these counts once for each "request" id, and returns what a change returns, "reward" and "nest".
  Json Lay(const std::string& user, const Json& arguments, std::int64_t now);  // lays an egg from the bag
  Json Start(const std::string& user, const Json& arguments, std::int64_t now);  // starts the egg's wait
  Json Finish(const std::string& user, const Json& arguments, std::int64_t now);  // pays for the rest of the wait
  Json Claim(const std::string& user, const Json& arguments, std::int64_t now);
  Json BuySlot(const std::string& user, const Json& arguments, std::int64_t now);
  Json Advance(const std::string& user, const Json& arguments, std::int64_t now);  // shortens the waits after a video

 private:
  struct Laid {
    std::int64_t Instance = 0, Ends = 0;  // Unix seconds; 0: the wait has not started
    std::string Egg;
  };
  // `decide` does the work, may add a price to the change, and returns the gift.
  Json Book(const std::string& user, const Json& arguments, std::int64_t now,
            const std::function<Json(Json& change)>& decide);
  void MakeRoom(const std::string& user);
  const Json& EggOf(const std::string& id) const;
  Laid Find(const std::string& user, const Json& instance);
  Json Open(const std::string& user, const Laid& laid);
  std::int64_t ActiveSlots(const std::string& user);
  Json Videos(const std::string& user, std::int64_t now);  // {"left": 3, "resets": Unix seconds; 0: none was watched}

  Database& database_;
  Rewards& rewards_;
  Belongings& belongings_;
  Json slots_, eggs_ = Json::object();
  std::int64_t videos_ = 0, videoPeriod_ = Day;  // number of videos in so many seconds
};

}  // namespace services
