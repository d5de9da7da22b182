#pragma once
#include <optional>
#include <string>

#include "engine/text/date_time.h"

namespace services {

// The signed-in player. The tokens are secrets and must not reach a log.
struct Session {
  std::string UserId, AuthToken, RefreshToken;
  engine::DateTime RefreshExpires;  // UTC

  bool HasRefreshExpired(engine::DateTime at) const { return at >= RefreshExpires; }
};

// Builds a session from two stored tokens without asking the backend. None if the tokens are malformed.
std::optional<Session> RestoreSession(const std::string& authToken, const std::string& refreshToken);

}  // namespace services
