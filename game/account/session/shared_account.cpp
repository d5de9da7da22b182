#include "game/account/session/shared_account.h"

#include <nlohmann/json.hpp>

#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/session/link_device_popup.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/popups/try.h"
#include "services/backend/backend_error.h"
#include "services/backend/connection.h"
#include "services/backend/secret.h"

namespace Vantor {

static constexpr std::string_view SecretKey = "shared.Secret";
static constexpr std::string_view OtherSecretKey = "shared.OtherSecret";  // proves this device with another's code

const std::string& SharedAccount::Name() const {
  static const std::string name = "Shared account";
  return name;
}

std::string SharedAccount::Secret() const { return Credentials_.Get(IsUndecided_ ? OtherSecretKey : SecretKey); }

Task<bool> SharedAccount::SignIn() {
  const std::string secret = Secret();
  HasNoPlayer_ = secret.empty();
  if (HasNoPlayer_) co_return false;
  try {
    const services::Json found = co_await Server_.Client().Connection().Ask("platformPlayer", {{"secret", secret}}, "");
    Player_ = found.value("player", "");
    HasNoPlayer_ = Player_.empty();
    if (!IsUndecided_) IsShared_ = found.value("devices", 2) > 1;
  } catch (const Unreachable& error) {
    LogWarning(error.what());
  } catch (const BackendError& refused) {
    LogWarning(refused.what());
  }
  co_return IsSignedIn();
}

Task<std::string> SharedAccount::RequestServerSideAccess() { co_return Secret(); }

// ---- by a code ----

Task<std::string> SharedAccount::NewCode() {
  if (Credentials_.Get(SecretKey).empty()) Credentials_.Set(SecretKey, services::NewSecret());
  const services::Json shown = co_await Server_.Ask("showCode", {{"secret", Credentials_.Get(SecretKey)}});
  co_return shown.at("code").get<std::string>();
}

// With the same secret the backend takes the same code again, as after a lost answer or a game that ended at the
// question.
Task<bool> SharedAccount::Enter(std::string code) {
  if (Credentials_.Get(OtherSecretKey).empty()) Credentials_.Set(OtherSecretKey, services::NewSecret());
  OtherCode_ = code;
  try {
    co_await Server_.Client().Connection().Ask(
        "enterCode", {{"code", code}, {"secret", Credentials_.Get(OtherSecretKey)}}, Server_.Session()->AuthToken);
  } catch (const BackendError& refused) {
    if (refused.Status != 404) throw;
    co_return false;
  }
  IsUndecided_ = true;
  Player_.clear();  // SignIn loads the one of the other device
  co_return true;
}

// Makes the code valid again, since the other device still shows it.
Task<> SharedAccount::GiveBack(std::string code, std::string secret) {
  try {
    co_await Server_.Client().Connection().Ask("giveCodeBack", {{"code", code}, {"secret", secret}},
                                               Server_.Session()->AuthToken);
  } catch (const Unreachable& error) {
    LogWarning(error.what());
  } catch (const BackendError& refused) {
    LogWarning(refused.what());
  }
}

Task<bool> SharedAccount::AskWhoPlays() {
  const char* problem = nullptr;
  try {
    co_await ExchangeCodes();
    if (co_await SignIn()) co_return true;
    problem = "Misc_Offline";
  } catch (const Unreachable&) {
    problem = "Misc_Offline";
  } catch (const BackendError& refused) {  // such as after too many attempts
    LogWarning(refused.what());
    problem = "Misc_GenericError";
  }
  if (Server_.HasPlayerChanged()) {
    co_await UI::ShowPlayerHasChanged();
  } else {
    co_await UI::ShowMessage({.Text = texts->Find(problem), .TapToClose = true});
  }
  co_return false;
}

Task<> SharedAccount::ExchangeCodes() {
  const std::string own = co_await NewCode();
  const Ref<UI::LinkDevicePopup> popup =
      co_await Services().Resolve<UI::UIManager>().Load<UI::LinkDevicePopup>(UI::ViewId::LinkDevice);
  popup->ShowCode(own);
  while (popup) {
    const std::string code = co_await popup->NextCode();
    if (code.empty()) co_return;
    bool isGood = false;
    try {
      isGood = co_await Enter(code);
    } catch (...) {
      if (popup) popup->Leave();  // nothing would read its next code
      throw;
    }
    if (!popup) co_return;
    if (isGood) co_return popup->Leave();
    popup->ShowWrongCode();
  }
}

void SharedAccount::Settle(bool isPlayer) {
  if (!std::exchange(IsUndecided_, false)) return;
  if (isPlayer) {
    IsShared_ = true;
    return Credentials_.Set({{SecretKey, Credentials_.Get(OtherSecretKey)}, {OtherSecretKey, ""}});
  }
  Player_.clear();  // SignIn loads this device's own again
  // Requests keep their order, so the same code can be entered next.
  GiveBack(OtherCode_, Credentials_.Get(OtherSecretKey));
}

}  // namespace Vantor
