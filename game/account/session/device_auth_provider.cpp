#include "game/account/session/device_auth_provider.h"

#include "services/backend/secret.h"

namespace Vantor {

std::string DeviceAuthProvider::AccountId() const { return Fingerprint(Credentials_.DeviceSecret()).substr(0, 8); }

Task<AuthResult<Session>> DeviceAuthProvider::Authenticate() {
  return Request(NakamaSystem_.Client().Authenticate(Identity::Device, Credentials_.DeviceSecret()));
}
Task<AuthResult<bool>> DeviceAuthProvider::Link() {
  return Request(&GameServerClient::Link, Identity::Device, Credentials_.DeviceSecret());
}
Task<AuthResult<bool>> DeviceAuthProvider::Unlink() {
  return Request(&GameServerClient::Unlink, Identity::Device, Credentials_.DeviceSecret());
}

}  // namespace Vantor
