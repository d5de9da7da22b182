#pragma once
#include <exception>
#include <functional>

#include "engine/routines/routine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

struct CoroutineHelper {
  // Runs the routine to its end and hands an error of it, or of what it awaits, to `onException` instead of the log.
  static Routine RunSafely(Routine routine, std::function<void(std::exception_ptr)> onException) {
    try {
      co_await std::move(routine);
    } catch (...) {
      if (onException) onException(std::current_exception());
    }
  }
};

}  // namespace Ostrel::Nembra::GameCore
