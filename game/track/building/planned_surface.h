#pragma once
#include <memory>
#include <vector>

#include "framework/grids/grid_3d.h"
#include "game/track/building/surface_data_voxel_grid.h"

namespace Ostrel::Nembra::RunnerMode {

class PartInstance;

// The surface of a stretch as its pieces of floor define it, so it is known before they have colliders. Holes are air,
// and so is anything across the road behind a bend.
class PlannedSurface {
 public:
  PlannedSurface() = default;
  explicit PlannedSurface(const std::vector<std::shared_ptr<PartInstance>>& pieces);

  const Grid3D<CellSurfaceData>& VoxelGrid() const { return VoxelGrid_; }
  // The first cell of the grid, counted from the one that begins in the middle of the stretch's beginning.
  Coordinates VoxelGridOriginOffset() const { return VoxelGridOriginOffset_; }
  PartInstance* GetPart(Coordinates cell) const;  // null for air

 private:
  void WriteToVoxelGrid(const VoxelFittedShape& partShape, const std::shared_ptr<PartInstance>& part);

  Grid3D<CellSurfaceData> VoxelGrid_;
  Grid3D<std::shared_ptr<PartInstance>> PartsByCell_;
  Coordinates VoxelGridOriginOffset_;
};

}  // namespace Ostrel::Nembra::RunnerMode
