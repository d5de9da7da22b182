/*
 * Turns each account operation into one named request and converts the answer where one is needed.
 * Requests that cannot rely on a signed-in session carry an empty token and put their secret or
 * refresh token in the arguments; the others send the session's AuthToken.
 */
#include "services/backend/game_server_client.h"

#include <nlohmann/json.hpp>

#include "services/backend/answers.h"
#include "services/backend/connection.h"

namespace services {

// Holds only a reference, so the connection must outlive this client.
GameServerClient::GameServerClient(services::Connection& connection) : connection_(connection) {}
const std::string& GameServerClient::Name() const {
  static const std::string name = "Game server";
  return name;
}

static Json Proof(Identity identity, const std::string& secret) {
  return {{"identity", identity == Identity::Device ? "device" : "google"}, {"secret", secret}};
}

engine::Task<Session> GameServerClient::Authenticate(Identity identity, std::string secret) {
  co_return SessionFrom(Checked("signIn", co_await connection_.Ask("signIn", Proof(identity, secret), "")));
}
engine::Task<bool> GameServerClient::HasLostAccount(std::string deviceSecret) {
  // An answer without "found" counts as no.
  co_return (co_await connection_.Ask("lostAccount", {{"secret", deviceSecret}}, "")).value("found", false);
}
engine::Task<> GameServerClient::AdoptLostAccount(std::string deviceSecret) {
  co_await connection_.Ask("adoptLostAccount", {{"secret", deviceSecret}}, "");
}
engine::Task<Session> GameServerClient::Renew(Session session) {
  // Sends the refresh token alone, so it does not depend on AuthToken still being valid.
  co_return SessionFrom(Checked("renew", co_await connection_.Ask("renew", {{"refresh", session.RefreshToken}}, "")));
}
engine::Task<> GameServerClient::Link(Session session, Identity identity, std::string secret) {
  // The token tells which account is meant, and the proof which identity to attach to it.
  co_await connection_.Ask("link", Proof(identity, secret), session.AuthToken);
}
engine::Task<> GameServerClient::Unlink(Session session, Identity identity, std::string secret) {
  co_await connection_.Ask("unlink", Proof(identity, secret), session.AuthToken);
}
engine::Task<> GameServerClient::DeleteAccount(Session session) {
  co_await connection_.Ask("deleteAccount", Json::object(), session.AuthToken);
}

engine::Task<Account> GameServerClient::GetAccount(Session session) {
  co_return AccountFrom(Checked("account", co_await connection_.Ask("account", Json::object(), session.AuthToken)));
}

}  // namespace services
