#pragma once
#include <cstdint>

#include "engine/errors/errors.h"

namespace services {

// The backend has answered, and refused. What never reached it fails with another error.
struct BackendError : engine::Error {
  BackendError(std::int64_t status, const std::string& text) : Error(text), Status(status) {}
  std::int64_t Status;  // as in HTTP: 401 who are you, 402 too little money, 404 no such thing, 409 taken

  // A backend that is in trouble, or does not know any more who asks, may do it later.
  bool IsFinal() const { return Status < 500 && Status != 401; }
};

// A gift that another device of the player has taken.
struct TakenAlready : BackendError {
  using BackendError::BackendError;
};

// No answer came: the device is offline, or the backend is.
struct Unreachable : engine::Error {
  using Error::Error;
};

}  // namespace services
