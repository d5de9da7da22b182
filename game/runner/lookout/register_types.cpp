/*
 * Registers the lookout types with the engine, each under its own class name as a string.
 */
#include "engine/data/register.h"
#include "game/runner/lookout/front_enemies_detector.h"
#include "game/runner/lookout/hazards_detector.h"
#include "game/runner/lookout/obstacles_detector.h"
#include "game/runner/lookout/runner_pawn_enemy_detector.h"

// The folder path is a template argument, so it selects this specialization at compile time and
// must match the caller's string exactly.
template <>
void engine::RegisterFolder<"game/runner/lookout">() {
  Register<Vantor::FrontEnemiesDetector>("FrontEnemiesDetector");
  Register<Vantor::FrontEnemiesDetectorConfiguration>("FrontEnemiesDetectorConfiguration");
  Register<Vantor::GetRunnerPawnLaneChanges>("GetRunnerPawnLaneChanges");
  Register<Vantor::HazardsDetector>("HazardsDetector");
  Register<Vantor::ObstaclesDetector>("ObstaclesDetector");
  Register<Vantor::RunnerPawnEnemyDetector>("RunnerPawnEnemyDetector");
}
