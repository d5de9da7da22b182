#pragma once
#include "game/account/session/auth_provider_base.h"
#include "services/backend/credentials.h"

namespace Vantor {

// Signs in to this device's account with a random secret, in a file that only its owner can read. The device's serial
// number would not do: anyone who learns it could open the account.
class DeviceAuthProvider final : public AuthProviderBase {
 public:
  DeviceAuthProvider(services::NakamaSystem& server, AuthProviderSettings::Entry settings, Credentials& credentials)
      : AuthProviderBase(server, std::move(settings)), Credentials_(credentials) {}

  AuthProviderType ProviderType() const override { return AuthProviderType::Device; }
  std::string AccountId() const override;
  Task<AuthResult<Session>> Authenticate() override;
  Task<AuthResult<bool>> Link() override;
  Task<AuthResult<bool>> Unlink() override;

 private:
  template <class T>
  Task<AuthResult<T>> LogSuccess(Task<AuthResult<T>> request, std::string message) const;

  Credentials& Credentials_;
};

}  // namespace Vantor
