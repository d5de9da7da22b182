#pragma once
#include "game/account/session/auth_provider.h"

namespace Vantor {

// Shared by the ways to sign in: runs requests to the game server, and turns errors into messages for the player.
class AuthProviderBase : public IAuthProvider {
 public:
  AuthProviderBase(NakamaSystem& server, AuthProviderSettings::Entry settings)
      : NakamaSystem_(server), Settings_(std::move(settings)) {}
  const std::string& Name() const override { return Settings_.DisplayName; }
  const AuthProviderSettings::Entry& Settings() const override { return Settings_; }

 protected:
  // `detail` is shown in small letters below the message.
  template <class T>
  AuthResult<T> Fail(const std::string& key, const std::string& detail = {}, std::int64_t statusCode = -1) const {
    std::string message = FailureMessage(key, detail);
    // A device without this provider is normal, so it is not logged.
    if (statusCode != AuthErrorCodes::Unavailable) LogWarning(message);
    return AuthResult<T>::Fail(std::move(message), statusCode);
  }
  Task<AuthResult<Session>> Request(Task<Session> request);
  // For GameServerClient::Link and Unlink. Returns true, or the error of the request.
  using IdentityRequest = Task<> (GameServerClient::*)(Session session, Identity identity, std::string secret);
  Task<AuthResult<bool>> Request(IdentityRequest request, Identity identity, std::string secret);

  void Log(const std::string& message) const;
  void LogWarning(const std::string& message) const;

  services::NakamaSystem& NakamaSystem_;

 private:
  std::string FailureMessage(const std::string& key, const std::string& detail) const;
  template <class T>
  AuthResult<T> FailureOf(std::exception_ptr error) const;

  AuthProviderSettings::Entry Settings_;
};

}  // namespace Vantor
