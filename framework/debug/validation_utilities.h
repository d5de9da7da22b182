#pragma once
#include <string>
#include <string_view>

#include "engine/data/describe.h"
#include "engine/data/flags.h"
#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

struct ValidationException : Error {
  explicit ValidationException(const std::string& message = {}) : Error(message) {}
};

// Checks the names of scenes in data fields.
struct ValidationUtilities {
  static bool ValidateSceneIsNotPath(std::string_view input);
  static bool ValidateSceneDoesNotHaveExtension(std::string_view input);
  static bool ValidateSceneIsInBuildSettings(std::string_view input);
  // `message` tells how to mend the first fault.
  static bool ValidateSceneName(std::string_view input, std::string& message);
};

// A field with the name of a scene. Content that names none of the game's scenes is faulted.
struct SceneName : std::string {};

// When authored data is checked.
enum class ValidationHooks { None = 0, OnPlay = 1, OnImport = 2, OnBuild = 4 };
void AreFlags(ValidationHooks);

class RunAsValidationAttribute {
 public:
  // Throws InvalidArgument when OnImport is combined with another flag.
  explicit RunAsValidationAttribute(ValidationHooks hooksToRunOn);
  ValidationHooks HooksToRunOn() const { return hooksToRunOn_; }
  static bool HasAHookButItIsNotExclusive(ValidationHooks hooksToCheck, ValidationHooks flag);

 private:
  ValidationHooks hooksToRunOn_;
};

}  // namespace Ostrel::Nembra::GameCore

template <>
struct engine::Value<Ostrel::Nembra::GameCore::SceneName> : PlainValue<Ostrel::Nembra::GameCore::SceneName> {
  static void Read(Ostrel::Nembra::GameCore::SceneName& to, const DataNode& data, const Reader& reader);
  static void Write(const Ostrel::Nembra::GameCore::SceneName& from, DataWriter& data) { data.SetText(from); }
};
