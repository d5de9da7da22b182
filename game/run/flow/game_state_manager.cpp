/*
 * Keeps the newest run's manager registered as the service, and clears the session's state as soon
 * as a runner is registered.
 */
#include "game/run/flow/game_state_manager.h"

#include "framework/objects/service_locator.h"
#include "game/perks/coin_meter_perk_choice_planner.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void GameStateManager::OnStart() {
  if (ServiceLocator::Find<GameStateManager>()) Services().Unregister<GameStateManager>();
  Services().Register(this);
  StartRoutine(ClearForRunner());
}

Routine GameStateManager::ClearForRunner() {
  co_await Until([] { return ServiceLocator::Find<IRunnerPawn>() != nullptr; });
  GameState_->ClearGameStateData();
}

void GameStateManager::OnDisable() {
  // By now a newer run may have taken the place, and its entry has to stay.
  if (ServiceLocator::Find<GameStateManager>() == this) Services().Unregister<GameStateManager>();
}

Perks::CoinMeterPerkChoicePlanner* GameStateManager::PerkChoicePlanner() const {
  return Owner().FindInChildren<Perks::CoinMeterPerkChoicePlanner>();
}

}  // namespace Vantor
