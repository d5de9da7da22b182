/*
 * Builds a grid of surface data from the floors among the pieces, with a second grid that tells
 * which piece fills each cell. A first pass turns each floor into a box of cells and finds the
 * bounds of them all. The grids are then made to fit, and a second pass writes the floors into
 * them. Cells in both grids count from the lowest corner of these bounds, which
 * VoxelGridOriginOffset_ keeps.
 */
#include "game/track/building/planned_surface.h"

#include <algorithm>

#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/parts/surface_part_template.h"

namespace Ostrel::Nembra::RunnerMode {

PlannedSurface::PlannedSurface(const std::vector<std::shared_ptr<PartInstance>>& pieces) {
  struct Floor {
    std::shared_ptr<PartInstance> Piece;
    Coordinates Min, Max;  // cells, in the stretch
    float SlopeSign;
  };
  std::vector<Floor> floors;
  Coordinates min, max;
  for (const auto& piece : pieces) {
    const auto* const kind = dynamic_cast<const SurfacePartTemplate*>(&piece->Template());
    if (!kind || !piece->OccupiesVoxelGrid()) continue;
    const AABBExtents box = piece->GetGridSpaceAABBExtents();
    // The first cell lies on both sides of the middle, and ends at the height of the road.
    const Vec3 first{-VoxelMetrics::LaneWidth / 2, -VoxelMetrics::SurfaceVoxelSizeInMeters.y, 0};
    // Taking away the corner of the first cell shifts the box by half a lane and one cell of
    // height: an X of -LaneWidth / 2 becomes 0, and a top at height 0 ends one cell up.
    const Floor floor{piece, VoxelGridHelper::GetSizeInGrid(Vec3(box.XMinimum, box.YMinimum, box.ZMinimum) - first),
                      VoxelGridHelper::GetSizeInGrid(Vec3(box.XMaximum, box.YMaximum, box.ZMaximum) - first),
                      kind->SlopeSign()};
    // The bounds start from the first floor, not from zero, which would stretch the grid to cell 0
    // even if no floor is there.
    if (floors.empty()) min = floor.Min, max = floor.Max;
    for (const int axis : {0, 1, 2}) {
      min[axis] = std::min(min[axis], floor.Min[axis]);
      max[axis] = std::max(max[axis], floor.Max[axis]);
    }
    floors.push_back(floor);
  }

  const Coordinates all = max - min;
  VoxelGridOriginOffset_ = min;
  VoxelGrid_ = Grid3D<CellSurfaceData>({all.X, all.Y, all.Z});
  PartsByCell_ = Grid3D<std::shared_ptr<PartInstance>>({all.X, all.Y, all.Z});
  for (const Floor& floor : floors) {
    const Coordinates first = floor.Min - min, size = floor.Max - floor.Min;
    // A slope lies on a solid layer, one cell high. What is flat lies on one, too.
    WriteToVoxelGrid({first, {size.X, 1, size.Z}}, floor.Piece);
    // A floor 3 cells high and 8 long has a solid layer of 1 and a rise of 2, so its slope is 0.25
    // times the sign. A floor 1 cell high has no rise, and the second write covers no cells.
    const int rise = size.Y - 1;
    WriteToVoxelGrid({.Min = first + Coordinates::Up,
                      .Size = {size.X, rise, size.Z},
                      .Slope = floor.SlopeSign * static_cast<float>(rise) / static_cast<float>(size.Z)},
                     floor.Piece);
  }
}

void PlannedSurface::WriteToVoxelGrid(const VoxelFittedShape& partShape, const std::shared_ptr<PartInstance>& part) {
  const GridDimensions size{partShape.Size.X, partShape.Size.Y, partShape.Size.Z};
  for (const Coordinates cell : RectangularVolumeCoordinates(size, partShape.Min)) {
    // Both grids are written for the same cells, so they agree. Where floors overlap, the later
    // one replaces the earlier in both.
    VoxelGrid_.Set(cell, partShape.GetHeightPercentilesForCell(cell));
    PartsByCell_.Set(cell, part);
  }
}

PartInstance* PlannedSurface::GetPart(Coordinates cell) const {
  // Null comes from two cases: a position outside the grid, and a cell that no floor has filled.
  const auto* const part = PartsByCell_.Find(cell);
  return part ? part->get() : nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
