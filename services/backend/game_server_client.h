#pragma once

#include "engine/routines/task.h"
#include "services/backend/session.h"

namespace services {

class Connection;

// The player's account as the game server describes it.
struct Account {
  std::string UserId, GoogleId, GameCenterId, FacebookId, SteamId;  // empty if none is linked
  engine::DateTime Created, Updated;
  // The game's own backend keeps none of these.
  std::string UserName, DisplayName, AvatarUrl, LangTag, Location, Timezone, Metadata;
  bool Online = false;
  std::int64_t EdgeCount = 0;  // number of friends
};

enum class Identity { Device, PlatformAccount };

// Signs in and out at the game server, and manages accounts. The session names the account.
class GameServerClient final : public engine::Object {
 public:
  explicit GameServerClient(services::Connection& connection);
  const std::string& Name() const override;

  // Makes a new account if the identity has none. `secret` is the device's own, or the platform's one-time code.
  engine::Task<Session> Authenticate(Identity identity, std::string secret);
  // True if this device has an account whose secret is lost.
  engine::Task<bool> HasLostAccount(std::string deviceSecret);
  engine::Task<> AdoptLostAccount(std::string deviceSecret);  // from now on this secret opens that account
  engine::Task<Session> Renew(Session session);  // gets new tokens for the refresh token
  engine::Task<> Link(Session session, Identity identity, std::string secret);  // 409: it belongs to another account
  engine::Task<> Unlink(Session session, Identity identity, std::string secret);  // 403: it is the account's last one
  engine::Task<Account> GetAccount(Session session);
  engine::Task<> DeleteAccount(Session session);  // cannot be undone; all that the player owns is deleted

  services::Connection& Connection() const { return connection_; }

 private:
  services::Connection& connection_;
};

}  // namespace services
