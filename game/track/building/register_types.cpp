#include "engine/data/register.h"
#include "game/track/building/debug_runnable_surface.h"
#include "game/track/building/voxel_tile.h"

template <>
void engine::RegisterFolder<"game/track/building">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<DebugRunnableSurface>("DebugRunnableSurface");
  Register<PseudoVoxelTile>("PseudoVoxelTile");
  Register<VoxelPartsSO>("VoxelPartsSO");
  Register<VoxelTile>("VoxelTile");
}
