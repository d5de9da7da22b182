#pragma once
#include <cstdint>
#include <string>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// What a phone's platform does for all its apps: it knows the device by an anonymous account, which has nothing to do
// with the one that the player's progress belongs to. Reports tell by it where they come from. A build for a phone
// registers the platform's own as a service; elsewhere LocalAppServices stands for them.
class AppServices {
 public:
  virtual ~AppServices() = default;
  virtual Task<std::string> SignInAnonymously() = 0;  // who it is, the same at each start
  virtual Task<> RequestToken() = 0;  // by which the platform knows him; ends when there is a valid one
  virtual Task<std::int64_t> SessionNumber() = 0;  // another one when the game was away for long

  Event<> TokenChanged;
};

// The account is a number that this device remembers, as long as the player does not delete his own account.
class LocalAppServices final : public AppServices {
 public:
  Task<std::string> SignInAnonymously() override;
  Task<> RequestToken() override;
  Task<std::int64_t> SessionNumber() override;  // one for each start
};

}  // namespace Vantor
