/*
 * Registers the health display and its hearts with the engine under their names.
 */
#include "engine/data/register.h"
#include "game/runner/hearts/runner_health_display.h"

template <>
void engine::RegisterFolder<"game/runner/hearts">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<RunnerHealthDisplay>("RunnerHealthDisplay");
  Register<RunnerHeart>("RunnerHeart");
}
