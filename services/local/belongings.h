#pragma once
#include "services/local/catalogue.h"
#include "services/local/database.h"

namespace services {

// By which the database knows it; 0, which nothing has, for what is none.
std::int64_t InstanceNumber(const std::string& instance);

// What players own, as the service keeps it. Whoever calls holds a transaction.
class Belongings {
 public:
  Belongings(Database& database, const Catalogue& catalogue);

  void SetTime(std::int64_t now) { now_ = now; }  // of the request that is being answered
  void GiveStart(const std::string& user);
  void TakeAll(const std::string& user);
  bool Has(const std::string& user, const std::string& id);

  Json Wallet(const std::string& user);  // amounts by code, in the order of the catalogue
  Json Items(const std::string& user);
  Json Stats(const std::string& user);  // {"public": {…}, "private": {…}}

  // A Change as the client sends it. The answer names what is new, or all there is when the change was booked before.
  Json Apply(const std::string& user, const Json& change);
  // A change that also brings a gift. `decide` may add to the change, and says what the gift holds. Who asks again
  // because the answer got lost is told of the same gift. Gives what a change gives, and with it "reward".
  Json Give(const std::string& user, Json change, const std::function<Json(Json& change)>& decide);
  // Adds a price to a change. Refused with 402 when the player has too little, whatever the change may bring him.
  void Charge(const std::string& user, const Json& price, Json& change);
  // Requests that were done, so that none is done twice, each with what it has given.
  bool Knows(const std::string& user, const std::string& request);
  std::string Recall(const std::string& user, const std::string& request);  // empty when it is not known
  void Remember(const std::string& user, const std::string& request, const std::string& granted);

  Json UpdateStats(const std::string& user, const Json& arguments);  // once for each request, too

 private:
  void Pay(const std::string& user, const std::string& code, std::int64_t amount);
  void Grant(const std::string& user, const std::string& id, std::int64_t count, Json& granted);
  void ConsumeKind(const std::string& user, const std::string& id, std::int64_t count);
  void Consume(const std::string& user, const std::string& instance, std::int64_t count);
  void Alter(const std::string& user, const std::string& instance, const Json& properties);
  void CheckProperties(const std::string& user);  // refuses when they are too long, all together
  Json ItemFrom(const Rows& row) const;  // null when the catalogue no longer has it, or its days are over

  Database& database_;
  const Catalogue& catalogue_;
  Json changed_, gone_;  // instances, during Apply
  std::int64_t now_ = 0;
};

}  // namespace services
