/*
 * Checks a typed scene name and, when it fails, explains the first problem found.
 */
#include "framework/core/scenes/scene_name.h"

#include "engine/scenes/scenes.h"

namespace Ostrel::Nembra::GameCore {

// Returns true only if every check passes, and then leaves `message` as it was. The order picks
// the most helpful message: "Levels/Intro.x" is reported as a path, and its dot is not mentioned.
bool ValidateSceneName(std::string_view input, std::string& message) {
  if (input.empty()) {
    message = "Enter a scene name";
  } else if (input.find_first_of("/\\") != input.npos) {
    message = "The scene cannot exist as a path. Please only enter the scenes name";
  } else if (input.find('.') != input.npos) {
    message = "The scene name cannot contain a path extension. Please remove the extension";
  } else if (!scenes->Exists(input)) {
    message = "The scene is not contained in build settings. Please add the scene to your build settings";
  } else {
    return true;
  }
  return false;
}

}  // namespace Ostrel::Nembra::GameCore
