#pragma once
#include <set>

#include "services/local/catalogue.h"
#include "services/local/database.h"

namespace services {

// The item's key in the database; 0, which no item has, if the text is not a number.
std::int64_t InstanceNumber(const std::string& instance);

// The players' balances, items and statistics in the database. The caller holds a transaction.
class Belongings {
 public:
  Belongings(Database& database, const Catalogue& catalogue);

  // A full bag takes long to read. A service for many players clears this until it is the request's turn to read one.
  struct MustWait {};
  bool MayReadBags = true;

  void SetTime(std::int64_t now) { now_ = now; }  // sets the time of the request (Unix seconds)
  void GiveStart(const std::string& user);
  void DeleteAll(const std::string& user);
  bool Has(const std::string& user, const std::string& id);

  Json Wallet(const std::string& user);  // amounts by currency code, in the order of the catalogue
  Json Items(const std::string& user);  // throws MustWait unless MayReadBags
  Json Stats(const std::string& user);  // {"public": {…}, "private": {…}}

  // Applies a Change as the client sends it. Returns the new and changed items, or everything if the change was booked
  // before.
  Json Apply(const std::string& user, const Json& change);
  // Applies a change that also brings a gift. `decide` may add to the change, and returns the gift. A repeated request
  // gets the same gift again. Returns what Apply returns, and "reward".
  Json Give(const std::string& user, Json change, const std::function<Json(Json& change)>& decide);
  // Adds a price to a change. BackendError 402 if the player cannot pay it now, even if the change would earn enough.
  void Charge(const std::string& user, const Json& price, Json& change);
  // The requests that were booked, with the ids that they granted, so that none is booked twice.
  bool Knows(const std::string& user, const std::string& request);
  std::string Recall(const std::string& user, const std::string& request);  // empty if the request is unknown
  void Remember(const std::string& user, const std::string& request, const std::string& granted);

  Json UpdateStats(const std::string& user, const Json& arguments);  // counts once for each request id, too

 private:
  void ChangeBalance(const std::string& user, const std::string& code, std::int64_t by);
  void Grant(const std::string& user, const std::string& id, std::int64_t count, Json& granted);
  using Pieces = std::map<std::int64_t, std::int64_t>;  // counts by instance: the oldest piece comes first
  void ReadBag(const std::string& user);
  void Take(Pieces& from, Pieces::iterator piece, std::int64_t count);
  void ConsumeKind(const std::string& id, std::int64_t count);
  void Consume(const std::string& instance, std::int64_t count);
  void DeleteGone(const std::string& user);
  // Throws BackendError 412 if an item has other properties than these.
  void CheckUnaltered(const std::string& user, const std::string& instance, const Json& properties);
  void Alter(const std::string& user, const std::string& instance, const Json& properties);
  void CheckProperties(const std::string& user);  // throws BackendError 413 if all properties together are too long
  Json ItemFrom(const Rows& row) const;  // null if the catalogue lacks the item, or its time is over

  Database& database_;
  const Catalogue& catalogue_;
  // Instance ids, collected during Apply. A request may name an item hundreds of times; the answer has it once.
  std::set<std::string> changed_;
  Json gone_;
  std::map<std::string, Pieces> bag_;  // by item id, read at once for a change that takes or grants some
  std::int64_t now_ = 0;
};

}  // namespace services
