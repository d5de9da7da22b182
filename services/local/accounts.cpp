/*
 * Keeps three tables: accounts, the identities that open them, and the tokens of signed-in
 * devices. SignIn finds or makes the account for an identity, NewSession or NewLiveSession then
 * issues its tokens, WhoAsks turns a token back into a Caller on later requests, and Renew trades
 * a refresh token for a new session. Identities and tokens are looked up by what ProofOf and
 * Fingerprint derive, so a change to either would lock out the stored rows. Several methods read
 * before they write, and depend on the caller's transaction to keep the two together.
 */
#include "services/local/accounts.h"

#include <nlohmann/json.hpp>

#include "engine/text/guid.h"
#include "services/backend/backend_error.h"
#include "services/backend/secret.h"

namespace services {

static constexpr std::int64_t Hour = 3600;
static constexpr std::int64_t TokensRemembered = 100;  // for each account and each use of a token

const std::string& Caller::UserFor(std::string_view use) const {
  // An unknown or expired token gives a Caller with an empty TokenUse, which fails here just like
  // a token for another use.
  if (TokenUse != use) throw BackendError(401, "Not signed in");
  return User;
}

Accounts::Accounts(Database& database) : database_(database) {
  // The key over identity and proof lets such a pair open one account at most, while one account
  // may have many pairs.
  database_.MakeTables({
      "users (id TEXT PRIMARY KEY, created INTEGER)",
      "identities (identity TEXT, proof TEXT, user TEXT, PRIMARY KEY (identity, proof))",
      "tokens (proof TEXT PRIMARY KEY, use TEXT, user TEXT, expires INTEGER)",
  });
  database_.MakeIndexes({"identities_of_user ON identities (user)", "tokens_of_user ON tokens (user)"});
}

// A device's secret is stored as its fingerprint. A platform's player id is stored as it is, since other players may
// see it.
static std::string ProofOf(const std::string& identity, const std::string& secret) {
  // Without this, all who send an empty secret would share one account.
  if (secret.empty()) throw BackendError(401, "Nothing proves who this is");
  return identity == "device" ? Fingerprint(secret) : secret;
}

std::string Accounts::FindUser(const std::string& identity, const std::string& proof) {
  Rows row = database_.Ask("SELECT user FROM identities WHERE identity = ? AND proof = ?", identity, proof);
  return row.Next() ? row.Text(0) : std::string();
}

std::string Accounts::SignIn(const std::string& identity, const std::string& secret, std::int64_t now, bool& isNew) {
  const std::string proof = ProofOf(identity, secret);
  std::string user = FindUser(identity, proof);
  isNew = user.empty() || !database_.LockPlayer(user);  // another request may have just deleted the account
  if (!isNew) return user;
  user = engine::Guid::Random().ToString();
  database_.Do("INSERT INTO users (id, created) VALUES (?, ?)", user, now);
  database_.Do("INSERT INTO identities (identity, proof, user) VALUES (?, ?, ?)", identity, proof, user);
  return user;
}

bool Accounts::Opens(const std::string& identity, const std::string& secret) {
  return !FindUser(identity, ProofOf(identity, secret)).empty();
}

std::string Accounts::FindLost(const std::string& secret) {
  if (Opens("device", secret)) return {};
  Rows row = database_.Ask(
      "SELECT id FROM users WHERE (SELECT COUNT(*) FROM users) = 1 AND NOT EXISTS (SELECT 1 FROM identities WHERE "
      "identity != 'device')");
  return row.Next() ? row.Text(0) : std::string();
}

void Accounts::Link(const std::string& user, const std::string& identity, const std::string& secret) {
  const std::string proof = ProofOf(identity, secret), owner = FindUser(identity, proof);
  if (owner == user) return;
  if (!owner.empty()) throw BackendError(409, "This belongs to another account");
  database_.Do("INSERT INTO identities (identity, proof, user) VALUES (?, ?, ?)", identity, proof, user);
}

void Accounts::Unlink(const std::string& user, const std::string& identity, const std::string& secret) {
  const std::string proof = ProofOf(identity, secret);
  if (FindUser(identity, proof) != user) return;  // repeated, because the first answer got lost
  Rows count = database_.Ask("SELECT COUNT(*) FROM identities WHERE user = ?", user);
  count.Next();
  // The row found above is among those counted: 1 means that it is the last, 2 that another one
  // remains.
  if (count.Int(0) < 2) throw BackendError(403, "Without its last identity nobody could sign in to the account");
  database_.Do("DELETE FROM identities WHERE identity = ? AND proof = ?", identity, proof);
}

void Accounts::Delete(const std::string& user) {
  database_.Do("DELETE FROM users WHERE id = ?", user);
  // With the identities gone, the same secret makes a new account at its next SignIn.
  database_.DeleteRowsOf(user, {"identities", "tokens"});
}

Json Accounts::Describe(const std::string& user) {
  Json account = {{"user", user}};
  if (Rows row = database_.Ask("SELECT created FROM users WHERE id = ?", user); row.Next())
    account["created"] = row.Int(0);
  for (Rows row = database_.Ask("SELECT identity, proof FROM identities WHERE user = ?", user); row.Next();)
    if (row.Text(0) != "device") account[row.Text(0)] = row.Text(1);
  return account;
}

// ---- sessions ----

std::string Accounts::NewToken(const std::string& user, const char* use, std::int64_t expires) {
  // The oldest token is dropped; its device signs in again by itself.
  if (Rows oldest =
          database_.Ask("SELECT expires FROM tokens WHERE user = ? AND use = ? ORDER BY expires DESC LIMIT 1 OFFSET ?",
                        user, std::string_view(use), TokensRemembered);
      oldest.Next()) {
    // Sorted from the latest end to the earliest, OFFSET 100 picks the 101st token, and only those
    // that end before it go: of 102 tokens with different ends, one is deleted.
    database_.Do("DELETE FROM tokens WHERE user = ? AND use = ? AND expires < ?", user, std::string_view(use),
                 oldest.Int(0));
  }
  const std::string token = user + "." + std::to_string(expires) + "." + NewSecret();
  // Only the fingerprint is kept, so the token can be handed out just this once. WhoAsks goes by
  // this row and does not parse the account or the end from the token's text.
  database_.Do("INSERT INTO tokens (proof, use, user, expires) VALUES (?, ?, ?, ?)", Fingerprint(token),
               std::string_view(use), user, expires);
  return token;
}

Json Accounts::NewSession(const std::string& user, std::int64_t now) {
  // The bound matches WhoAsks, which accepts a token only while expires > now.
  database_.Do("DELETE FROM tokens WHERE user = ? AND expires <= ?", user, now);
  return {{"auth", NewToken(user, "auth", now + Day)}, {"refresh", NewToken(user, "refresh", now + 60 * Day)}};
}

Json Accounts::NewLiveSession(const std::string& user, std::int64_t now) {
  // The same token fills both fields, but its use is "live", so Renew, which wants "refresh", does
  // not accept it.
  const std::string token = NewToken(user, "live", now + 60 * Day);
  return {{"auth", token}, {"refresh", token}};
}

Json Accounts::Renew(const std::string& refreshToken, std::int64_t now) {
  const std::string user = WhoAsks(refreshToken, now).UserFor("refresh");
  if (!database_.LockPlayer(user)) throw BackendError(401, "The account is gone");
  // The answer with the new tokens may get lost, so the old token stays valid for an hour.
  const std::int64_t end = now + Hour;
  // This only ever shortens: at now = 1000 the end is 4600, so a token valid until 9000 drops to
  // 4600, and one valid until 3000 stays. Otherwise each repeated call would extend the old token
  // by another hour.
  database_.Do("UPDATE tokens SET expires = ? WHERE proof = ? AND expires > ?", end, Fingerprint(refreshToken), end);
  return NewSession(user, now);
}

Caller Accounts::WhoAsks(const std::string& token, std::int64_t now) {
  Rows row = database_.Ask("SELECT user, use FROM tokens WHERE proof = ? AND expires > ?", Fingerprint(token), now);
  return row.Next() ? Caller{row.Text(0), row.Text(1)} : Caller();
}

}  // namespace services
