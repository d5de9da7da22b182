#include "engine/data/register.h"
#include "game/runner/boot_steps.h"
#include "game/runner/collidable_child.h"
#include "game/runner/revive_settings.h"
#include "game/runner/runner_pawn_registry.h"
#include "game/runner/spawn_runner_pawn.h"

template <>
void engine::RegisterFolder<"game/runner">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<BootableSpawnRunnerPawn>("BootableSpawnRunnerPawn");
  Register<CollidableChild>("CollidableChild");
  Register<InitializeDataTablesCollectionBootStep>("InitializeDataTablesCollectionBootStep");
  Register<InitializeNembraDefaultAssetsBootStep>("InitializeNembraDefaultAssetsBootStep");
  Register<InitializeScoreKeeperBootStep>("InitializeScoreKeeperBootStep");
  Register<InstantiateGestureRecognizerBootStep>("InstantiateGestureRecognizerBootStep");
  Register<ReviveSettings>("ReviveSettings");
  Register<RunnerPawn>("RunnerPawn");
  Register<RunnerPawnSettings>("RunnerPawnSettings");
  Register<ScoreKeeperSettings>("ScoreKeeperSettings");
  KeepWhileRunning<runnerPawns>();
}
