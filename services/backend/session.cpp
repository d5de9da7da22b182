#include "services/backend/session.h"

#include "engine/text/numbers.h"

namespace services {

// A token contains its account and its end (Unix seconds) as plain text: "user.1766470000.secret".
std::optional<Session> RestoreSession(const std::string& authToken, const std::string& refreshToken) {
  if (authToken.empty()) return std::nullopt;
  const std::size_t user = refreshToken.find('.'), time = refreshToken.find('.', user + 1);
  if (user == std::string::npos || time == std::string::npos) return std::nullopt;
  const auto expires = engine::ParseNumber<std::int64_t>(refreshToken.substr(user + 1, time - user - 1));
  if (!expires) return std::nullopt;
  return Session{refreshToken.substr(0, user), authToken, refreshToken,
                 engine::DateTime::FromUnixSeconds(static_cast<double>(*expires))};
}

}  // namespace services
