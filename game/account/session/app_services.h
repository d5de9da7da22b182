#pragma once
#include <cstdint>
#include <string>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// A phone platform's services for apps: an anonymous account for the device, a token, and a session number. Only
// analytics uses them; the player's progress belongs to another account. Builds for phones register the platform's own;
// other builds use LocalAppServices.
class AppServices {
 public:
  virtual ~AppServices() = default;
  virtual Task<std::string> SignInAnonymously() = 0;  // returns the account's id, which is the same at each start
  virtual Task<> RequestToken() = 0;  // ends when the account has a valid token
  virtual Task<std::int64_t> SessionNumber() = 0;  // changes after a long absence

  Event<> TokenChanged;
  Event<const std::string& /*id*/> AuthStateChanged;  // another account is signed in; with an empty id, none is
};

// The account is a random id in this device's preferences.
class LocalAppServices final : public AppServices {
 public:
  Task<std::string> SignInAnonymously() override;
  Task<> RequestToken() override;
  Task<std::int64_t> SessionNumber() override;  // always 1
};

}  // namespace Vantor
