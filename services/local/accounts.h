#pragma once
#include "services/backend/connection.h"
#include "services/local/database.h"

namespace services {

// Accounts, the identities that open them, and the tokens of signed-in devices. Of secrets and tokens only fingerprints
// are stored. The caller holds a transaction.
class Accounts {
 public:
  explicit Accounts(Database& database);

  // Returns the account that the secret opens. Makes a new one if there is none, and sets `isNew`.
  std::string SignIn(const std::string& identity, const std::string& secret, std::int64_t now, bool& isNew);
  // Returns the account of a player who has lost both files with the device's secret. Empty unless the database holds
  // exactly one account, it has no platform identity, and `secret` opens none.
  std::string FindLost(const std::string& secret);
  void Link(const std::string& user, const std::string& identity, const std::string& secret);
  void Unlink(const std::string& user, const std::string& identity, const std::string& secret);
  void Delete(const std::string& user);
  Json Describe(const std::string& user);

  Json NewSession(const std::string& user, std::int64_t now);  // {"auth": …, "refresh": …}
  Json NewLiveSession(const std::string& user, std::int64_t now);  // the live operations have tokens of their own
  Json Renew(const std::string& refreshToken, std::int64_t now);
  // BackendError 401 if the token is unknown, expired, or made for another use.
  std::string WhoAsks(const std::string& token, std::int64_t now) { return OwnerOf(token, "auth", now); }
  std::string WhoAsksLive(const std::string& token, std::int64_t now) { return OwnerOf(token, "live", now); }
  std::string WhoAsksAnything(const std::string& token, std::int64_t now) { return OwnerOf(token, "", now); }

 private:
  std::string NewToken(const std::string& user, const char* use, std::int64_t expires);
  std::string OwnerOf(const std::string& token, std::string_view use, std::int64_t now);
  std::string FindUser(const std::string& identity, const std::string& proof);  // empty if no account has this identity

  Database& database_;
};

}  // namespace services
