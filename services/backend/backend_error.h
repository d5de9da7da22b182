#pragma once
#include <cstdint>

#include "engine/errors/errors.h"

namespace services {

// The backend has answered, and refused the request. Requests that get no answer fail with Unreachable.
struct BackendError : engine::Error {
  BackendError(std::int64_t status, const std::string& text) : Error(text), Status(status) {}
  std::int64_t Status;  // as in HTTP: 401 not signed in, 402 too little money, 404 no such thing, 409 taken,
                        // 412 based on old data, 425 too early, 429 too many tries
  static constexpr std::int64_t Outdated = 412;

  // False when the same request may succeed later: after a fault of the backend (500 and above), after a new sign-in,
  // or after a pause.
  bool IsFinal() const { return Status < 500 && Status != 401 && Status != 429; }
};

// Another device of the player has taken this reward.
struct TakenAlready : BackendError {
  using BackendError::BackendError;
};

// No answer came: the device or the backend is offline.
struct Unreachable : engine::Error {
  using Error::Error;
};

// The service of this device cannot write its file, as on a full disk.
struct NotKept : Unreachable {
  using Unreachable::Unreachable;
};

}  // namespace services
