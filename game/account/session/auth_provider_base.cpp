/*
 * Runs sign-in requests and turns their exceptions into AuthResult values, so that callers can
 * branch on a status. Both Request overloads catch an error and hand it to FailureOf, which picks
 * the message and status; Fail in the header words and logs it.
 */
#include "game/account/session/auth_provider_base.h"

#include "services/backend/backend_error.h"

namespace Vantor {

// The qualifier is needed: a plain Log would find this method and call itself without end.
void AuthProviderBase::Log(const std::string& message) const {
  engine::Log("[Authorizer][" + std::string(NameOfEnum(ProviderType())) + "] " + message);
}
void AuthProviderBase::LogWarning(const std::string& message) const {
  engine::LogWarning("[Authorizer][" + std::string(NameOfEnum(ProviderType())) + "] " + message);
}

std::string AuthProviderBase::FailureMessage(const std::string& key, const std::string& detail) const {
  std::string message = AuthErrorMessages::Format(key, Settings_.DisplayName);
  // The detail goes on its own line at 70 percent size, and without one the message stays a single
  // line.
  if (!detail.empty()) message += "<br><size=70%>" + detail + "</size>";
  return message;
}

// Throws the stored error again to sort it by type. Cancelled passes through, so a routine that is
// being stopped does not go on with a failed result.
template <class T>
AuthResult<T> AuthProviderBase::FailureOf(std::exception_ptr error) const {
  try {
    std::rethrow_exception(error);
  } catch (const Cancelled&) {
    throw;
  } catch (const BackendError& refused) {
    // Keeps the server's status, so callers can compare it with codes such as AlreadyLinked (409).
    // Other errors get Fail's default, -1.
    return Fail<T>(AuthErrorMessages::AuthFailed, refused.what(), refused.Status);
  } catch (const std::exception& other) {
    return Fail<T>(AuthErrorMessages::AuthException, other.what());
  }
}

Task<AuthResult<Session>> AuthProviderBase::Request(Task<Session> request) {
  std::exception_ptr error;
  try {
    Session session = co_await request;
    Log("Success: Session");
    co_return AuthResult<Session>::Ok(std::move(session));
  } catch (const services::NotKept&) {  // no other way to sign in would help
    throw;
  } catch (...) {
    error = std::current_exception();
  }
  co_return FailureOf<Session>(error);
}

Task<AuthResult<bool>> AuthProviderBase::Request(IdentityRequest request, Identity identity, std::string secret) {
  std::exception_ptr error;
  try {
    // Has to come before the session is read in the next statement, which then sends the renewed
    // one.
    co_await NakamaSystem_.Refresh();  // renews a session that has ended while the game was open
    // The pointer to a member lets Link and Unlink share this code, as they take the same
    // arguments.
    co_await (NakamaSystem_.Client().*request)(*NakamaSystem_.Session(), identity, std::move(secret));
    Log("Success: Boolean");
    co_return AuthResult<bool>::Ok(true);
  } catch (...) {
    error = std::current_exception();
  }
  co_return FailureOf<bool>(error);
}

}  // namespace Vantor
