/*
 * Stands in for a phone platform's app services with answers that are known at once. The account's
 * id comes from the preferences; the token and the session number need no work.
 */
#include "game/account/session/app_services.h"

#include "engine/storage/preferences.h"
#include "engine/text/guid.h"

namespace Vantor {

template <class T>
static Task<T> AtOnce(T answer) {
  co_return answer;
}
static Task<> AtOnce() { co_return; }

Task<std::string> LocalAppServices::SignInAnonymously() {
  constexpr const char* key = "AppServicesUser";
  // The id is made at the first sign-in and read back at later ones, so it lasts as long as the
  // preferences do.
  if (!preferences->Has(key)) preferences->SetText(key, Guid::Random().ToString());
  return AtOnce(preferences->GetText(key));
}
Task<> LocalAppServices::RequestToken() { return AtOnce(); }
Task<std::int64_t> LocalAppServices::SessionNumber() { return AtOnce<std::int64_t>(1); }

}  // namespace Vantor
