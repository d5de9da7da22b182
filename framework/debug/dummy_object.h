#pragma once
#include <string>
#include <utility>

namespace Ostrel::Nembra::Utilities::Tests {

// Something with a name, for tests of what holds objects or prints them.
struct DummyObject {
  explicit DummyObject(std::string name) : Name(std::move(name)) {}
  const std::string& ToString() const { return Name; }
  const std::string Name;
};

}  // namespace Ostrel::Nembra::Utilities::Tests
