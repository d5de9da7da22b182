/*
 * Loads the scene named in the asset as one boot step: Run ends only when LoadAndActivate has
 * ended, and CheckContent passes the message of ValidateSceneName on to the reader.
 */
#include "framework/boot/load_scene_boot_step.h"

#include "engine/scenes/scenes.h"
#include "framework/debug/validation_utilities.h"

namespace Ostrel::Nembra::GameCore {

void LoadSceneBootStep::Describe(TypeBuilder<LoadSceneBootStep>& type) {
  type.Field("SceneName", &LoadSceneBootStep::SceneName_);
}

void LoadSceneBootStep::CheckContent(const Reader& reader) const {
  std::string message;
  if (!ValidationUtilities::ValidateSceneName(SceneName_, message)) reader.Complain(message);
}

Routine EngineLoadSceneBootStep::Run() { co_await scenes->LoadAndActivate(SceneName()); }

}  // namespace Ostrel::Nembra::GameCore
