#pragma once
#include "services/backend/connection.h"
#include "services/local/database.h"

namespace services {

// Who sends a request, by its token. Both are empty if the token is unknown or expired.
struct Caller {
  std::string User;
  std::string TokenUse;  // "auth": the game, "live": live operations, "refresh": only for a new session

  const std::string& UserFor(std::string_view use) const;  // throws BackendError 401 unless the token is for this use
};

// Accounts, the identities that open them, and the tokens of signed-in devices. Of secrets and tokens only fingerprints
// are stored. The caller holds a transaction.
class Accounts {
 public:
  explicit Accounts(Database& database);

  // Returns the account that the secret opens. Makes a new one if there is none, and sets `isNew`.
  std::string SignIn(const std::string& identity, const std::string& secret, std::int64_t now, bool& isNew);
  bool Opens(const std::string& identity, const std::string& secret);  // whether SignIn would find an account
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
  Caller WhoAsks(const std::string& token, std::int64_t now);

 private:
  std::string NewToken(const std::string& user, const char* use, std::int64_t expires);
  std::string FindUser(const std::string& identity, const std::string& proof);  // empty if no account has this identity

  Database& database_;
};

}  // namespace services
