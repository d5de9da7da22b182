#pragma once
#include <cstdint>
#include <optional>

#include "engine/objects/component.h"
#include "game/account/session/app_services.h"

namespace Vantor {

// Signs in at the app services while the game goes on to start, and tells the reports who sends them, in which session
// and on what device.
class FirebaseTolvaneManager final : public Component {
 public:
  static void Describe(TypeBuilder<FirebaseTolvaneManager>& type);
  void OnStart() override;
  void OnApplicationFocus(bool focused) override;

 private:
  Task<> SigninAnonymously();
  Task<> GetUserToken();
  Task<> ReportDevice();

  AppServices* services_ = nullptr;
  bool fetchesToken_ = false;
  std::optional<std::int64_t> reportedSession_;
};

}  // namespace Vantor
