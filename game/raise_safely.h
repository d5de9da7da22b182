#pragma once
#include <exception>
#include <type_traits>

#include "engine/data/event.h"
#include "engine/log/log.h"
#include "game/names.h"

namespace Vantor {

// Raises an event for sounds, effects and displays. If one of them fails, the object still does what it has to.
template <class... Args>
void RaiseSafely(const Object& of, const Event<Args...>& event, std::type_identity_t<Args>... arguments) {
  try {
    event(arguments...);
  } catch (const std::exception&) {
    LogException(std::current_exception(), "A sound, effect or display failed", &of);
  }
}

}  // namespace Vantor
