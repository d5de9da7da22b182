/*
 * Draws the cells of a surface as lines in one category of the DebugDrawer. DebugDrawGrid clears
 * the category and passes the chosen cells to DebugDrawCell, which marks empty cells with small
 * diagonals and full ones with a box and diagonals. Partly filled cells go on to
 * DebugDrawRampCell, which shows their slope.
 */
#include "game/track/building/voxel_grid_debug_drawer_helper.h"

#include "framework/debug/debug_drawer.h"

namespace Ostrel::Nembra::RunnerMode {

static constexpr float SecondsOfCells = 99;
static constexpr Colour ColourOfAir{0.5f, 0.5f, 0.7f, 1}, ColourOfGround{0, 0, 1, 1};

void VoxelGridDebugDrawerHelper::DebugDrawGrid(const ISurfaceDataVoxelGrid& grid, int category,
                                               const std::vector<Coordinates>* cellFilter) {
  DebugDrawer::ClearAll(category);
  // An empty filter is not the same as none: the category is cleared and nothing is drawn.
  if (cellFilter) {
    for (const Coordinates cell : *cellFilter) DebugDrawCell(grid, cell, category);
  } else {
    for (const Coordinates cell : RectangularVolumeCoordinates(grid.Size())) DebugDrawCell(grid, cell, category);
  }
}

void VoxelGridDebugDrawerHelper::DebugDrawCell(const ISurfaceDataVoxelGrid& grid, Coordinates cell, int category) {
  const CellSurfaceData data = grid.GetData(cell);
  const Bounds whole = GetCellBounds(grid, cell);
  if (data.IsEmpty()) {
    DebugDrawer::DrawDiagonals({whole.Centre, Vec3(0.05f)}, ColourOfAir, SecondsOfCells, category);
  } else if (data.IsCompletelyFilled()) {
    // Slightly smaller than the cell, so that the boxes of adjacent full cells do not share edges.
    DebugDrawer::DrawBox({whole.Centre, whole.Extents * 0.99f}, ColourOfGround, SecondsOfCells, category);
    DebugDrawer::DrawDiagonals(whole, ColourOfGround, SecondsOfCells, category);
  } else {
    DebugDrawRampCell(grid, cell, category);
  }
}

void VoxelGridDebugDrawerHelper::DebugDrawRampCell(const ISurfaceDataVoxelGrid& grid, Coordinates cell, int category) {
  const CellSurfaceData data = grid.GetData(cell);
  const auto at = [&](float right, float ahead, float fill) {
    // A fill of 0 lies 1 m below the middle, 0.5 at the middle and 1 lies 1 m above it.
    const Vec3 fromMiddle{right, (fill - 0.5f) * 2, ahead};  // metres; cells are 2 m high
    return grid.GetPositionOf(cell) + grid.CoordinateSystem().RotateTrackVectorToWorld(fromMiddle);
  };
  for (const float side : {-1.5f, 1.5f}) {
    DebugDrawer::DrawLine(at(side, -1, data.CellStartFill), at(side, 1, data.CellEndFill()), ColourOfGround,
                          SecondsOfCells, category);
  }
}

Bounds VoxelGridDebugDrawerHelper::GetCellBounds(const ISurfaceDataVoxelGrid& grid, Coordinates cell) {
  return {grid.GetPositionOf(cell), grid.CoordinateSystem().GetCellWorldExtents() / 2.f};
}

}  // namespace Ostrel::Nembra::RunnerMode
