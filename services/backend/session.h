#pragma once
#include <optional>
#include <string>

#include "engine/text/date_time.h"

namespace services {

// Who is signed in. The tokens are secrets: they never reach a log.
struct Session {
  std::string UserId, AuthToken, RefreshToken;
  engine::DateTime RefreshExpires;  // UTC

  bool HasRefreshExpired(engine::DateTime at) const { return at >= RefreshExpires; }
};

// From two stored tokens, without asking anybody; none when they don't read as such.
std::optional<Session> RestoreSession(const std::string& authToken, const std::string& refreshToken);

}  // namespace services
