#pragma once
#include <exception>
#include <functional>

#include "engine/routines/routine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

struct CoroutineHelper {
  // Runs the routine to its end. An exception in it, or in what it awaits, goes to `onException` and not into the log.
  static Routine RunSafely(Routine routine, std::function<void(std::exception_ptr)> onException) {
    try {
      co_await std::move(routine);
    } catch (...) {
      if (onException) onException(std::current_exception());
    }
  }
};

}  // namespace Ostrel::Nembra::GameCore
