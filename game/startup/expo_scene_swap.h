#pragma once
#include <optional>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "game/hub/black_board.h"

namespace Vantor::Expo {

// The game at a fair. The title and a run can be loaded side by side, and one of the two scenes is active.
struct ExpoSceneSwap {
  static void Initialize();  // called at each start of the game
  static void StartRunnerSceneLoad();
  static void SwapToRunnerScene();
  static void SwapToTitleScene();

  static bool IsRunningExpoDemo() { return BlackBoard::GameMode == GameMode::TradeShow; }
  static void SetIsRunningExpoDemo(bool on) {
    BlackBoard::GameMode = on ? GameMode::TradeShow : GameMode::ExplorationScout;
  }

  inline static constinit Event<> SwitchedToTitle, SwitchedToRunner, IntroSceneLoaded, RunnerSceneUnloaded;
  inline static constinit std::optional<Task<>> RunnerSceneOperation;  // the load of the run's scene
  // The last visitor's run.
  inline static constinit bool RunCompleted = false, RunnerHasStarted = false;
  inline static constinit float RunScore = 0, RunDistance = 0;  // points, metres
  inline static constinit int RunCoins = 0;
};

}  // namespace Vantor::Expo
