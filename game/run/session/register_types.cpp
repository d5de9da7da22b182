/*
 * Registers GameState with the engine by name for this folder.
 */
#include "engine/data/register.h"
#include "game/run/session/game_state.h"

template <>
void engine::RegisterFolder<"game/run/session">() {
  Register<Vantor::GameState>("GameState");
}
