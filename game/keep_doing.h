#pragma once
#include "engine/log/log.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// Does something again and again, with a pause in between, as long as whoever does it lives. What fails is logged, and
// costs that one time.
template <EngineObject Self>
Task<> KeepDoing(Self& self, Task<> (Self::*work)(), double pauseSeconds, std::string what) {
  for (;; co_await RealSeconds(pauseSeconds)) {
    try {
      co_await (self.*work)();
    } catch (const Cancelled&) {
      throw;
    } catch (const std::exception&) {
      LogException(std::current_exception(), what);
    }
  }
}

}  // namespace Vantor
