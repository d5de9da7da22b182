// Stand-in: only the runs since the game was started count, and the best score is kept on the device.
#pragma once
#include <algorithm>

#include "engine/storage/preferences.h"
#include "game/run/flow/game_state.h"

namespace Vantor {

inline int FinishedRuns() { return GameState::Instance() ? GameState::Instance()->RunsOfThisSession : 0; }

// The player's best score, wherever he plays.
struct HighScore {
  static int Get(int otherwise = 0) { return engine::preferences->GetInt("highscore", otherwise); }
  static void Set(int score) { engine::preferences->SetInt("highscore", score); }
};

}  // namespace Vantor
