/*
 * Checks scene names that come from authored data, and the flags that tell when validation runs.
 * Reading a SceneName field runs ValidateSceneName, which goes through the single checks in turn
 * and passes the first failure's message to the reader.
 */
#include "framework/debug/validation_utilities.h"

#include "engine/scenes/scenes.h"

namespace Ostrel::Nembra::GameCore {

bool ValidationUtilities::ValidateSceneIsNotPath(std::string_view input) {
  return input.find_first_of("\\/") == input.npos;
}

bool ValidationUtilities::ValidateSceneDoesNotHaveExtension(std::string_view input) {
  const std::size_t point = input.rfind('.');
  // A point at the very end counts as no extension: "Level." passes, "Level.scene" does not.
  return point == input.npos || point + 1 == input.size();
}

bool ValidationUtilities::ValidateSceneIsInBuildSettings(std::string_view input) { return scenes->Exists(input); }

// The order decides which message is given: "Maps/Level.scene" is reported as a path, not for its
// extension. On success `message` is left as it was.
bool ValidationUtilities::ValidateSceneName(std::string_view input, std::string& message) {
  if (input.empty()) {
    message = "Enter a scene name";
  } else if (!ValidateSceneIsNotPath(input)) {
    message = "The scene cannot exist as a path. Please only enter the scenes name";
  } else if (!ValidateSceneDoesNotHaveExtension(input)) {
    message = "The scene name cannot contain a path extension. Please remove the extension";
  } else if (!ValidateSceneIsInBuildSettings(input)) {
    message = "The scene is not contained in build settings. Please add the scene to your build settings";
  } else {
    return true;
  }
  return false;
}

RunAsValidationAttribute::RunAsValidationAttribute(ValidationHooks hooksToRunOn) : hooksToRunOn_(hooksToRunOn) {
  if (HasAHookButItIsNotExclusive(hooksToRunOn, ValidationHooks::OnImport)) {
    throw InvalidArgument("Cannot pair OnImport with any other flag");
  }
}

bool RunAsValidationAttribute::HasAHookButItIsNotExclusive(ValidationHooks hooksToCheck, ValidationHooks flag) {
  // The first half is true when the flag is contained, the second when something else is too. For
  // OnImport (2), 3 gives true, while 2 alone and 1 give false.
  return (hooksToCheck | flag) == hooksToCheck && hooksToCheck != flag;
}

}  // namespace Ostrel::Nembra::GameCore

void engine::Value<Ostrel::Nembra::GameCore::SceneName>::Read(Ostrel::Nembra::GameCore::SceneName& to,
                                                              const DataNode& data, const Reader& reader) {
  // Stored before the check, so a faulted name still ends up in the field.
  to.assign(data.Text());
  std::string message;
  if (!Ostrel::Nembra::GameCore::ValidationUtilities::ValidateSceneName(to, message)) reader.Complain(message);
}
