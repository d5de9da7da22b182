/*
 * Registers the previewer under the name by which scene data refers to it.
 */
#include "engine/data/register.h"
#include "tools/voxels/voxel_tile_previewer.h"

template <>
void engine::RegisterFolder<"tools/voxels">() {
  Register<Vantor::Tools::VoxelTilePreviewer>("VoxelTilePreviewer");
}
