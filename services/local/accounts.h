#pragma once
#include "services/backend/connection.h"
#include "services/local/database.h"

namespace services {

// Who may do what: accounts, what proves that one is theirs, and who is signed in. Keeps no secret, only what a secret
// is known by again. Whoever calls holds a transaction.
class Accounts {
 public:
  explicit Accounts(Database& database);

  // The account that the secret proves, or a new one: then `isNew` is true.
  std::string SignIn(const std::string& identity, const std::string& secret, std::int64_t now, bool& isNew);
  // An account that nobody can open any more: both files with the device's secret are gone. Only when it is the one
  // account here, and the secret opens none. Empty when there is none.
  std::string FindLost(const std::string& secret);
  void Link(const std::string& user, const std::string& identity, const std::string& secret);
  void Unlink(const std::string& user, const std::string& identity, const std::string& secret);
  void Delete(const std::string& user);
  Json Describe(const std::string& user);

  Json NewSession(const std::string& user, std::int64_t now);  // {"auth": …, "refresh": …}
  Json NewLiveSession(const std::string& user, std::int64_t now);  // for live operations alone
  Json Renew(const std::string& refreshToken, std::int64_t now);
  // BackendError 401 when the token proves nobody.
  std::string WhoAsks(const std::string& token, std::int64_t now) { return OwnerOf(token, "auth", now); }
  std::string WhoAsksLive(const std::string& token, std::int64_t now) { return OwnerOf(token, "live", now); }
  std::string WhoAsksAnything(const std::string& token, std::int64_t now) { return OwnerOf(token, "", now); }

 private:
  std::string NewToken(const std::string& user, const char* use, std::int64_t expires);
  std::string OwnerOf(const std::string& token, std::string_view use, std::int64_t now);
  std::string FindUser(const std::string& identity, const std::string& proof);  // empty when there is none

  Database& database_;
};

}  // namespace services
