#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// Which backend this build plays with, and who is signed in at the app services.
class BackendManager final : public Component {
 public:
  static void Describe(TypeBuilder<BackendManager>& type);
  static constexpr const char *BE_RUNTIME_ENV = "prod", *BE_RUNTIME_ANALYTICS_ENV = "prod";

  std::string Environment() const { return BE_RUNTIME_ENV; }  // shown with the version
  const std::string& UserId() const { return UserId_; }  // at the app services; empty: nobody yet
  void SetUserId(std::string userId) { UserId_ = std::move(userId); }
  bool IsLogged() const { return IsLogged_; }
  void SetIsLogged(bool isLogged) { IsLogged_ = isLogged; }

 private:
  std::string UserId_;
  bool IsLogged_ = false;
};

}  // namespace Vantor
