#include "engine/data/register.h"
#include "game/runner/lookout/front_enemies_detector.h"

template <>
void engine::RegisterFolder<"game/runner/lookout">() {
  Register<Vantor::FrontEnemiesDetector>("FrontEnemiesDetector");
  Register<Vantor::FrontEnemiesDetectorConfiguration>("FrontEnemiesDetectorConfiguration");
}
