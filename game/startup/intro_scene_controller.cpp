/*
 * Marks the title screen as loaded in the shared game state, then hands over to the exploration
 * map in a routine. The progress view is looked up among the open scenes and may be absent.
 */
#include "game/startup/intro_scene_controller.h"

#include "engine/scenes/scenes.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/scenes.h"
#include "game/startup/loading_progress.h"

namespace Vantor {

void IntroSceneController::Describe(TypeBuilder<IntroSceneController>& type) {
  type.Field("GameState", &IntroSceneController::GameState_);
}

void IntroSceneController::OnCreate() {
  GameState_->SetCurrentGameState(GameState::CurrentGameStateEnum::OnTitleScreenSceneLoaded);
}

void IntroSceneController::OnStart() { StartRoutine(LoadMap()); }

Routine IntroSceneController::LoadMap() {
  ISceneLoader& loader = Services().SceneLoader();
  // A load that is still running has to end first, since the same loader is asked for the map
  // below.
  co_await Until([&loader] { return !loader.IsLoading(); });
  if (auto* progress = scenes->FindAny<ILoadingProgress>()) {
    progress->SetLoadingPercent(0.98f);
    progress->SetLoadingStepName("Loading exploration scout mode");
  }
  loader.LoadAndActivateScene(Scenes::ExplorationScoutMode, false);
}

}  // namespace Vantor
