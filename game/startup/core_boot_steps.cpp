#include "game/startup/core_boot_steps.h"

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/hub/exploration_controller.h"

namespace Vantor {

Routine InitializeUIManagerBootStep::Run() {
  co_await scenes->LoadAdditively("UI");
  co_await NextFrame();
}

Routine TolvaneLoadFirstSceneBootStep::Run() {
  Log("[LoadingScreen] LoadAndActivateScene");
  ServiceLocator::Current().SceneLoader().LoadAndActivateScene(SceneName(), false);
  co_return;
}

Routine TestInTestSceneExplorationSetupBootStep::Run() {
  ExplorationController::ReadyToStartRun = ExplorationController::SkipHub = true;
  co_return;
}

}  // namespace Vantor
