#pragma once
#include "game/account/session/auth_provider_base.h"
#include "services/backend/credentials.h"

namespace Vantor {

// The account of this device. A secret proves it that nobody else on the machine can read: the device's own number
// would open the account to whoever learns it.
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
  Credentials& Credentials_;
};

}  // namespace Vantor
