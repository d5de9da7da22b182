/*
 * Keeps the state that scenes share and announces its changes. The setters store a value before
 * raising their event, so listeners that read it back see the new one.
 */
#include "game/game_state.h"

#include <utility>

#include "framework/events/game_event_system.h"

namespace Vantor {

EnumNames<GameState::CurrentGameStateEnum> NamesOf(GameState::CurrentGameStateEnum) {
  using enum GameState::CurrentGameStateEnum;
  static constexpr std::pair<std::string_view, GameState::CurrentGameStateEnum> names[] = {
      {"OnTitleScreenSceneLoaded", OnTitleScreenSceneLoaded},
      {"OnExplorationScoutSceneLoaded", OnExplorationScoutSceneLoaded},
      {"OnRunningSceneLoaded", OnRunningSceneLoaded}};
  return names;
}

void GameState::Describe(TypeBuilder<GameState>& type) {
  type.Field("BadRunMaximumDuration", &GameState::BadRunMaximumDuration_)
      .Field("PowersTable", &GameState::PowersTable_);
}

void GameState::OnLoad() {
  if (!instance_) instance_ = this;
}

void GameState::SetCurrentGameState(CurrentGameStateEnum state) {
  currentGameState_ = state;
  OnNewSceneLoaded(state);
}

void GameState::SetCurrentRunCollectedCoins(int coins) {
  if (GameEnded) return;
  // `coins` is the new total, not an increase: going from 10 to 15 reports 5 and 15 below, and a
  // loss reports a negative change.
  const int before = std::exchange(currentRunCollectedCoins_, coins);
  OnCoinAmountChange(coins);
  GameEventSystem::Report(GameEventSystem::GetEventId("CollectCoins"), static_cast<float>(coins - before),
                          static_cast<float>(coins));
}

void GameState::SetLastRunDuration(float seconds) {
  lastRunDuration_ = seconds;
  // A run of exactly the maximum duration is not bad.
  lastRunWasBad_ = seconds < BadRunMaximumDuration_;
  if (lastRunWasBad_) ++badRunsInThisPlaySession_;
}

void GameState::ClearGameStateData() {
  // While this is set, SetCurrentRunCollectedCoins ignores the coins, so it must be cleared before
  // the next run.
  GameEnded = false;
  // Set directly, without OnCoinAmountChange or a game event; listeners learn of it through
  // OnStateWasReset. The record of bad runs is kept across the reset.
  RunsOfThisSession = TotalAmountOfCoins = currentRunCollectedCoins_ = 0;
  lastRunDuration_ = 0;
  SelectedCellCoordinates = {};
  OnStateWasReset();
}

}  // namespace Vantor
