#pragma once
#include <algorithm>

#include "engine/log/log.h"
#include "engine/routines/task.h"
#include "framework/objects/service_locator.h"
#include "game/names.h"
#include "services/backend/backend_error.h"
#include "services/backend/connection.h"

namespace Vantor {

// Repeats a task of `self` with a pause in between, until `self` is destroyed. Errors are logged, and the task is tried
// again after the next pause. While the backend gives no answer, the pauses grow: each try holds up other requests.
template <EngineObject Self>
Task<> KeepDoing(Self& self, Task<> (Self::*work)(), double pauseSeconds, std::string what) {
  constexpr double Longest = 60;  // seconds
  const services::Connection& backend = Services().Resolve<services::Connection>();
  for (double pause = pauseSeconds;; co_await backend.PauseBeforeRetry(pause)) {
    const double longer = std::min(2 * pause, Longest);
    pause = pauseSeconds;
    try {
      co_await (self.*work)();
    } catch (const Cancelled&) {
      throw;
    } catch (const services::Unreachable&) {
      pause = longer;
    } catch (const std::exception&) {
      LogException(std::current_exception(), what);
    }
  }
}

}  // namespace Vantor
