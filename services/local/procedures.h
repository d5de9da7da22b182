#pragma once
#include <map>
#include <string_view>

#include "services/local/accounts.h"
#include "services/local/achievements.h"
#include "services/local/belongings.h"
#include "services/local/codes.h"
#include "services/local/nest.h"
#include "services/local/sales.h"

namespace services {

// All procedures of the backend, answered from one database. Belongs to one thread at a time.
class Procedures {
 public:
  // ThisDevice: the caller has checked the platform's player, and an account whose secret is lost may be adopted.
  // Everybody: each device proves itself by its secret, and devices are linked by codes.
  enum class For { ThisDevice, Everybody };
  Procedures(Database& database, const Catalogue& catalogue, For whom,
             std::uint64_t seed = std::random_device{}());  // seeds the draws of rewards

  Caller WhoAsks(const std::string& token, std::int64_t now) { return accounts_.WhoAsks(token, now); }
  bool HasAccount(const Json& signIn);  // whether a signIn with these arguments opens an account that exists
  // A change is stored completely before the answer returns, or not at all. Throws BackendError to refuse.
  Json Answer(const std::string& procedure, const Json& arguments, const Caller& caller, std::int64_t now);
  static bool OnlyReads(std::string_view procedure);
  void SetMayReadBags(bool may) { belongings_.MayReadBags = may; }  // otherwise Answer may throw Belongings::MustWait
  bool ServesDevelopers = false;  // allows the tools' procedures

 private:
  struct Question;
  struct Procedure;
  using Table = std::map<std::string_view, Procedure>;  // by name
  static const Table& Reads();  // procedures that change nothing
  static const Table& Writes();
  template <auto Part, auto Method>  // a method that takes the user, the arguments and the time
  static Json Call(Procedures& parts, const Question& asked);
  bool Offers(const Procedure& procedure) const;
  Json Write(const std::string& name, const Json& arguments, const Caller& caller, std::int64_t now);
  std::string ProofFrom(const Json& arguments);

  Database& database_;
  const Catalogue& catalogue_;
  For whom_;
  Accounts accounts_;
  Codes codes_;
  Belongings belongings_;
  Rewards rewards_;
  Achievements achievements_;
  Sales sales_;
  Nest nest_;
};

}  // namespace services
