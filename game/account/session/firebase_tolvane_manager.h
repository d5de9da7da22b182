#pragma once
#include <cstdint>
#include <optional>

#include "engine/objects/component.h"
#include "game/account/session/app_services.h"

namespace Vantor {

// Signs in at the app services in the background, and gives analytics its user id, session id and device information.
class FirebaseTolvaneManager final : public Component {
 public:
  static void Describe(TypeBuilder<FirebaseTolvaneManager>& type);
  void OnStart() override;
  void OnApplicationFocus(bool focused) override;
  bool IsValidForGrabbingValues() const { return !signsIn_; }  // also after a sign-in that failed

 private:
  Task<> SigninAnonymously();
  void AuthStateChanged(const std::string& user);
  Task<> GetUserToken();
  Task<> ReportDevice();

  AppServices* services_ = nullptr;
  bool signsIn_ = true, fetchesToken_ = false;
  std::optional<std::int64_t> reportedSession_;
};

}  // namespace Vantor
