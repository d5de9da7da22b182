#include "engine/data/register.h"
#include "game/run/flow/game_state.h"

template <>
void engine::RegisterFolder<"game/run/flow">() {
  using namespace Vantor;
  Register<GameState>("GameState");
}
