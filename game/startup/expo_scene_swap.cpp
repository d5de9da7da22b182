/*
 * Holds the state that the title and a run share at a fair, and moves between their two scenes.
 * Initialize must come first, since all of this is static and would otherwise keep listeners and
 * results from before.
 */
#include "game/startup/expo_scene_swap.h"

#include "engine/scenes/scenes.h"
#include "game/scenes.h"

namespace Vantor::Expo {

void ExpoSceneSwap::Initialize() {
  for (Event<>* const event : {&SwitchedToTitle, &SwitchedToRunner, &IntroSceneLoaded, &RunnerSceneUnloaded})
    event->RemoveAll();
  SetIsRunningExpoDemo(false);
  RunCompleted = RunnerHasStarted = false;
  RunScore = RunDistance = 0;
  RunCoins = 0;
}

void ExpoSceneSwap::StartRunnerSceneLoad() {
  RunnerSceneOperation = scenes->LoadAdditively(Scenes::Runner);
  SetIsRunningExpoDemo(true);
}

void ExpoSceneSwap::SwapToRunnerScene() { scenes->SetActive(Scenes::Runner); }

void ExpoSceneSwap::SwapToTitleScene() {
  SwitchedToRunner.RemoveAll();
  scenes->Unload(Scenes::Runner);
  RunnerSceneUnloaded();
  scenes->SetActive(Scenes::Title);
}

}  // namespace Vantor::Expo
