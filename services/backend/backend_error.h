#pragma once
#include <cstdint>

#include "engine/errors/errors.h"

namespace services {

// The backend has answered, and refused. What never reached it fails with another error.
struct BackendError : engine::Error {
  BackendError(std::int64_t status, const std::string& text) : Error(text), Status(status) {}
  std::int64_t Status;  // as in HTTP: 401 who are you, 404 no such thing, 409 taken
};

// No answer came: the device is offline, or the backend is.
struct Unreachable : engine::Error {
  using Error::Error;
};

}  // namespace services
