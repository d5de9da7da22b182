#pragma once
#include "game/track/building/surface_data_voxel_grid.h"

namespace Ostrel::Nembra::RunnerMode {

class PartInstance;

// Fits pieces of a stretch into cells, for tools. Positions are metres, sizes and offsets cells.
struct PartShapeHelper {
  static void GetMinMax(Vec3 partLocalPosition, Coordinates partPositionOffset, GridDimensions partDimensions,
                        Coordinates& min, Coordinates& max);
  static void GetVoxelGridDimensions(const PartInstance& part, Coordinates& min, Coordinates& max);
  // Cells of height for each cell of length; 0 for all pieces but floors.
  static float GetPartSlope(const PartInstance& part, int partHeightCells, int partLengthCells);
  static VoxelFittedShape GetVoxelFittedShape(const PartInstance& part, Coordinates gridOrigin);
};

}  // namespace Ostrel::Nembra::RunnerMode
