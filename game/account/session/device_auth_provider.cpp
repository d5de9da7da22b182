#include "game/account/session/device_auth_provider.h"

#include "services/backend/secret.h"

namespace Vantor {

static constexpr std::string_view SecretKey = "device.Secret";

std::string DeviceAuthProvider::Secret() const {
  if (Credentials_.Get(SecretKey).empty()) Credentials_.Set(SecretKey, NewSecret());
  return Credentials_.Get(SecretKey);
}

std::string DeviceAuthProvider::AccountId() const { return Fingerprint(Secret()).substr(0, 8); }

Task<AuthResult<Session>> DeviceAuthProvider::Authenticate() {
  return Request(NakamaSystem_.Client().Authenticate(Identity::Device, Secret()));
}
Task<AuthResult<bool>> DeviceAuthProvider::Link() {
  return Request(NakamaSystem_.Client().Link(*NakamaSystem_.Session(), Identity::Device, Secret()));
}
Task<AuthResult<bool>> DeviceAuthProvider::Unlink() {
  return Request(NakamaSystem_.Client().Unlink(*NakamaSystem_.Session(), Identity::Device, Secret()));
}

}  // namespace Vantor
