#pragma once
#include "engine/log/log.h"
#include "engine/routines/task.h"
#include "game/names.h"
#include "services/backend/backend_error.h"

namespace Vantor {

// Repeats a task of `self` with a pause in between, until `self` is destroyed. Errors are logged, and the task is tried
// again after the next pause.
template <EngineObject Self>
Task<> KeepDoing(Self& self, Task<> (Self::*work)(), double pauseSeconds, std::string what) {
  for (;; co_await RealSeconds(pauseSeconds)) {
    try {
      co_await (self.*work)();
    } catch (const Cancelled&) {
      throw;
    } catch (const services::Unreachable&) {  // no fault: the next try may reach it
    } catch (const std::exception&) {
      LogException(std::current_exception(), what);
    }
  }
}

}  // namespace Vantor
