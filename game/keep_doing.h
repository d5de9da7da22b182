#pragma once
#include <algorithm>

#include "engine/log/log.h"
#include "engine/routines/task.h"
#include "game/names.h"
#include "services/backend/backend_error.h"

namespace Vantor {

// Repeats a task of `self` with a pause in between, until `self` is destroyed. Errors are logged, and the task is tried
// again after the next pause. While the backend gives no answer, the pauses grow: each try holds up other requests.
template <EngineObject Self>
Task<> KeepDoing(Self& self, Task<> (Self::*work)(), double pauseSeconds, std::string what) {
  constexpr double Longest = 60;  // seconds
  for (double pause = pauseSeconds;; co_await RealSeconds(pause)) {
    try {
      co_await (self.*work)();
      pause = pauseSeconds;
    } catch (const Cancelled&) {
      throw;
    } catch (const services::Unreachable&) {
      pause = std::min(2 * pause, Longest);
    } catch (const std::exception&) {
      LogException(std::current_exception(), what);
    }
  }
}

}  // namespace Vantor
