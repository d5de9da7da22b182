#pragma once

#include "engine/routines/task.h"
#include "services/backend/session.h"

namespace services {

class Connection;

// What the game server tells about the player.
struct Account {
  std::string UserId, GoogleId, GameCenterId, FacebookId;  // empty: none is linked
  engine::DateTime Created;
};

enum class Identity { Device, PlatformAccount };

// Signs in and out at the game server. Whoever is signed in already is named by the session.
class GameServerClient final : public engine::Object {
 public:
  explicit GameServerClient(Connection& connection);
  const std::string& Name() const override;

  // Both make a new account when the identity has none. `secret` proves it: the device's own, or the platform's code.
  engine::Task<Session> Authenticate(Identity identity, std::string secret);
  // Somebody has played here, and what opens his account is gone.
  engine::Task<bool> HasLostAccount(std::string deviceSecret);
  engine::Task<> AdoptLostAccount(std::string deviceSecret);  // from now on this secret opens it
  engine::Task<Session> Renew(Session session);  // by its refresh token
  engine::Task<> Link(Session session, Identity identity, std::string secret);  // 409: it has another account
  engine::Task<> Unlink(Session session, Identity identity, std::string secret);  // 403: the account's last one
  engine::Task<Account> GetAccount(Session session);
  engine::Task<> DeleteAccount(Session session);  // for ever, with all that the player owns

  Connection& Line() const { return connection_; }

 private:
  Connection& connection_;
};

}  // namespace services
