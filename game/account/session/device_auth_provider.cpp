/*
 * Signs in, links and unlinks with the device's secret. Each operation goes through Request of the
 * base class, which turns errors into results, and then through LogSuccess.
 */
#include "game/account/session/device_auth_provider.h"

#include "services/backend/secret.h"

namespace Vantor {

// Eight characters of the secret's fingerprint: the same secret gives the same id, and the secret
// itself is not shown.
std::string DeviceAuthProvider::AccountId() const { return Fingerprint(Credentials_.DeviceSecret()).substr(0, 8); }

template <class T>
Task<AuthResult<T>> DeviceAuthProvider::LogSuccess(Task<AuthResult<T>> request, std::string message) const {
  // Passes the result on unchanged. Failures need no line here, as Fail in the base class has
  // dealt with them.
  AuthResult<T> result = co_await request;
  if (result.Success) Log(message);
  co_return result;
}

Task<AuthResult<Session>> DeviceAuthProvider::Authenticate() {
  return LogSuccess(Request(NakamaSystem_.Client().Authenticate(Identity::Device, Credentials_.DeviceSecret())),
                    "The device's account is signed in");
}
Task<AuthResult<bool>> DeviceAuthProvider::Link() {
  return LogSuccess(Request(&GameServerClient::Link, Identity::Device, Credentials_.DeviceSecret()),
                    "The device is linked to the account");
}
Task<AuthResult<bool>> DeviceAuthProvider::Unlink() {
  return LogSuccess(Request(&GameServerClient::Unlink, Identity::Device, Credentials_.DeviceSecret()),
                    "The device is no longer linked to the account");
}

}  // namespace Vantor
