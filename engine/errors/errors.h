#pragma once
#include <stdexcept>
#include <string>

namespace engine {

// Base of all our exceptions. what() is the whole message; InvalidArgument also names the argument at fault.
struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct InvalidOperation : Error {  // the object's state does not allow the call
  using Error::Error;
};
struct NotFound : Error {
  using Error::Error;
};
struct NotImplemented : Error {
  using Error::Error;
};
struct NotSupported : Error {
  using Error::Error;
};
struct FormatError : Error {  // text that cannot be parsed
  using Error::Error;
};
struct InvalidCast : Error {
  using Error::Error;
};

struct InvalidArgument : Error {
  explicit InvalidArgument(const std::string& text, std::string argument = {})
      : Error(text), Argument(std::move(argument)) {}
  std::string Argument;
};
struct NullArgument : InvalidArgument {
  using InvalidArgument::InvalidArgument;
};
struct OutOfRange : InvalidArgument {
  using InvalidArgument::InvalidArgument;
};

// Thrown into a coroutine that awaits a cancelled task. LogException skips it: it is no fault.
struct Cancelled : Error {
  Cancelled() : Error("Cancelled") {}
};

}  // namespace engine
