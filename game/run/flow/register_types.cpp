#include "engine/data/register.h"
#include "game/run/flow/game_state.h"
#include "game/run/flow/junction_reporter.h"
#include "game/run/flow/set_time_scale_response.h"

template <>
void engine::RegisterFolder<"game/run/flow">() {
  using namespace Vantor;
  Register<GameState>("GameState");
  Register<JunctionReporter>("JunctionReporter");
  Register<SetTimeScaleResponse>("SetTimeScaleResponse");
}
