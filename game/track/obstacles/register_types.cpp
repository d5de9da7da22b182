#include "engine/data/register.h"
#include "game/track/obstacles/pieced_obstacles.h"

template <>
void engine::RegisterFolder<"game/track/obstacles">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<ColumnObstaclePartTemplate>("ColumnObstaclePartTemplate");
  Register<MultilaneObstaclePartTemplate>("MultilaneObstaclePartTemplate");
}
