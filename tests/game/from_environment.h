#pragma once
#include <cstdlib>
#include <string>

namespace Vantor {

// Values that the environment gives a test: SEED=3 LAND=sands ./test …
inline std::string FromEnvironment(const char* name, const char* otherwise) {
  const char* const value = std::getenv(name);
  return value ? value : otherwise;
}
inline int FromEnvironment(const char* name, int otherwise) {
  const char* const value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

}  // namespace Vantor
