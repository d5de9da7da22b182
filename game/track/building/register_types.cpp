#include "engine/data/register.h"
#include "game/track/building/voxel_tile.h"

template <>
void engine::RegisterFolder<"game/track/building">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<PseudoVoxelTile>("PseudoVoxelTile");
  Register<VoxelPartsSO>("VoxelPartsSO");
  Register<VoxelTile>("VoxelTile");
}
