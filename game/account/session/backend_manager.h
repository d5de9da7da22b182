#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// The name of this build's backend, and the id of the anonymous account at the app services.
class BackendManager final : public Component {
 public:
  static void Describe(TypeBuilder<BackendManager>&) {}
  // BE_RUNTIME_ENV is shown next to the version.
  static constexpr const char *BE_RUNTIME_ENV = "prod", *BE_RUNTIME_ANALYTICS_ENV = "prod";

  std::string Environment() const { return BE_RUNTIME_ENV; }
  const std::string& UserId() const { return UserId_; }  // empty before the sign-in at the app services
  void SetUserId(std::string userId) { UserId_ = std::move(userId); }
  bool IsLogged() const { return IsLogged_; }
  void SetIsLogged(bool isLogged) { IsLogged_ = isLogged; }

 private:
  std::string UserId_;
  bool IsLogged_ = false;
};

}  // namespace Vantor
