#pragma once
#include <any>
#include <span>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities::ExpectedParameters {

// The argument at this index if it is a T, else an empty value. `warn` logs a missing one.
template <class T>
T Get(std::span<const std::any> optionalParams, int expectedIndex, bool warn = false) {
  if (expectedIndex >= 0 && expectedIndex < static_cast<int>(optionalParams.size())) {
    if (const T* found = std::any_cast<T>(&optionalParams[expectedIndex])) return *found;
  }
  if (warn) {
    LogWarning(Format("[{0}] missing expected argument [{1}]: Type:{2}", "ExpectedParameters", expectedIndex, "T"));
  }
  return T{};
}

}  // namespace Ostrel::Nembra::Utilities::ExpectedParameters
