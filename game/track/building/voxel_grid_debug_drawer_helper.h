#pragma once
#include <vector>

#include "game/track/building/surface_data_voxel_grid.h"

namespace Ostrel::Nembra::RunnerMode {

// Shows developers the cells of a surface for 99 seconds, while the DebugDrawer is on.
struct VoxelGridDebugDrawerHelper {
  // In place of all lines of the category. Without a filter, draws every cell.
  static void DebugDrawGrid(const ISurfaceDataVoxelGrid& grid, int category,
                            const std::vector<Coordinates>* cellFilter = nullptr);
  static void DebugDrawCell(const ISurfaceDataVoxelGrid& grid, Coordinates cell, int category);
  static void DebugDrawRampCell(const ISurfaceDataVoxelGrid& grid, Coordinates cell, int category);
  static Bounds GetCellBounds(const ISurfaceDataVoxelGrid& grid, Coordinates cell);  // in the world
};

}  // namespace Ostrel::Nembra::RunnerMode
