#pragma once
#include <stdexcept>
#include <string>

namespace engine {

// The one family of errors. what() is the exact text; where an argument is at fault its name stands apart.
struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct InvalidOperation : Error {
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
struct FormatError : Error {  // text that does not read as what it should be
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

// Ends a wait that was given up. An end, not a fault: nobody logs it.
struct Cancelled : Error {
  Cancelled() : Error("Cancelled") {}
};

}  // namespace engine
