/*
 * Registers the data and component types of this folder, each under its class name, in the
 * specialization of RegisterFolder that the folder's path selects.
 */
#include "engine/data/register.h"
#include "game/track/building/debug_runnable_surface.h"
#include "game/track/building/voxel_builder.h"

template <>
void engine::RegisterFolder<"game/track/building">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<BakedVoxelSO>("BakedVoxelSO");
  Register<BakedVoxelTileSO>("BakedVoxelTileSO");
  Register<DebugRunnableSurface>("DebugRunnableSurface");
  Register<PseudoVoxelTile>("PseudoVoxelTile");
  Register<SubVoxelTile>("SubVoxelTile");
  Register<VoxelPartsSO>("VoxelPartsSO");
  Register<VoxelTile>("VoxelTile");
}
