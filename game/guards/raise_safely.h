#pragma once
#include <exception>

#include "engine/data/event.h"
#include "engine/log/log.h"
#include "game/names.h"

namespace Vantor::Enemies {

// Raises an event to which data wires sounds and effects. If one of them fails, the guard still does what it has to.
inline void RaiseSafely(const Event<>& listeners, const Object& guard) {
  try {
    listeners();
  } catch (const std::exception&) {
    LogException(std::current_exception(), "A sound or effect of this guard failed", &guard);
  }
}

}  // namespace Vantor::Enemies
