#pragma once
#include <string>
#include <string_view>

#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

struct ValidationException : Error {
  explicit ValidationException(const std::string& message = {}) : Error(message) {}
};

// For fields that name a scene.
struct ValidationUtilities {
  static bool ValidateSceneIsNotPath(std::string_view input);
  static bool ValidateSceneDoesNotHaveExtension(std::string_view input);
  static bool ValidateSceneIsInBuildSettings(std::string_view input);
  static bool ValidateSceneName(std::string_view input, std::string& message);  // says what to do about the first fault
};

// The moments at which authored data is checked.
enum class ValidationHooks { None = 0, OnPlay = 1, OnImport = 2, OnBuild = 4 };
constexpr ValidationHooks operator|(ValidationHooks a, ValidationHooks b) {
  return static_cast<ValidationHooks>(static_cast<int>(a) | static_cast<int>(b));
}

class RunAsValidationAttribute {
 public:
  explicit RunAsValidationAttribute(ValidationHooks hooksToRunOn);  // an import is checked by itself
  ValidationHooks HooksToRunOn() const { return hooksToRunOn_; }
  static bool HasAHookButItIsNotExclusive(ValidationHooks hooksToCheck, ValidationHooks flag);

 private:
  ValidationHooks hooksToRunOn_;
};

}  // namespace Ostrel::Nembra::GameCore
