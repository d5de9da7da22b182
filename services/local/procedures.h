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

// All that the service can be asked, answered out of one database. Belongs to one thread at a time.
class Procedures {
 public:
  // On a device whoever calls has asked the platform who plays, and an account that nobody can open is offered to the
  // next one who comes. A service for many believes nobody, and lets devices become one player by a code.
  enum class For { ThisDevice, Everybody };
  Procedures(Database& database, const Catalogue& catalogue, For whom,
             std::uint64_t luck = std::random_device{}());  // of gifts; the same gives the same ones

  // A change is in the database before it is answered, and done whole or not at all. BackendError when it is refused.
  Json Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now);
  static bool OnlyReads(std::string_view procedure);
  bool ServesDevelopers = false;  // answers their tools, too

 private:
  struct Question;
  struct Reader;
  static const std::map<std::string_view, Reader>& Readers();  // by procedure
  Json Read(const Reader& reader, const Json& arguments, const std::string& token, std::int64_t now);
  Json Write(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now);
  std::string ProofFrom(const Json& arguments);
  Json WriteFor(const std::string& user, const std::string& procedure, const Json& arguments, std::int64_t now);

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
