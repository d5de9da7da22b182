#include "engine/data/register.h"
#include "game/runner/intro_camera_controller.h"
#include "game/runner/revive_settings.h"
#include "game/runner/runner_pawn_states_handler.h"
#include "game/runner/spawn_runner_pawn.h"

template <>
void engine::RegisterFolder<"game/runner">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<BootableSpawnRunnerPawn>("BootableSpawnRunnerPawn");
  Register<Vantor::IntroCameraController>("IntroCameraController");
  Register<ReviveSettings>("ReviveSettings");
  Register<RunnerPawn>("RunnerPawn");
  Register<RunnerPawnSettings>("RunnerPawnSettings");
  Register<Vantor::RunnerPawnStatesHandler>("RunnerPawnStatesHandler");
}
