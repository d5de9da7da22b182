/*
 * Gathers what moved the runner during a frame, with a copy of the voxel grid around him, and
 * turns both into text. Each step is logged as the whole way so far, and the board writes down
 * only how it differs from the step before. FlushLogs joins the buffers into one report and
 * empties them, so what is logged later belongs to the next one.
 */
#include "game/runner/motion/runner_debug_blackboard.h"

#include <utility>

#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- grids ----

std::vector<CellSurfaceData> RunnerPawnDebugReportsHelper::Flatten(const Grid& grid) {
  const Coordinates size = GetDimensions(grid);
  auto cells = Array3DCoordinatesUtilities::Create1DArray<CellSurfaceData>(size);
  for (const auto& [cell, data] : grid) Array3DCoordinatesUtilities::Set3DSafe(cells, data, cell, size, true);
  return cells;
}

RunnerPawnDebugReportsHelper::Grid RunnerPawnDebugReportsHelper::Create3D(const std::vector<CellSurfaceData>& cells,
                                                                          Coordinates dimensions) {
  // The flat array holds no sizes, so these must be the ones it was flattened with: index 33 is
  // (1, 2, 3) in 3 · 4 · 5 cells, but (1, 3, 1) in 3 · 5 · 4.
  Grid grid({dimensions.X, dimensions.Y, dimensions.Z});
  for (const Coordinates cell : grid.Coordinates())
    grid.Set(cell, Array3DCoordinatesUtilities::Get3DSafe(cells, cell, dimensions));
  return grid;
}

void RunnerDebugBlackboard::SaveGridHistory(const ISurfaceDataVoxelGrid& surfaceCells) {
  Grid3D<CellSurfaceData> cells(surfaceCells.Size());
  for (const Coordinates cell : cells.Coordinates()) cells.Set(cell, surfaceCells.GetData(cell));
  const VoxelCoordinateSystem& place = surfaceCells.CoordinateSystem();
  grid_ = {std::move(cells), place.WorldOrigin, place.ForwardAxis};
  // Kept beside the grid's own origin because RunnerDebugReporting replaces it after this call.
  gridOrigin_ = place.WorldOrigin;
}

RunnerDebugBlackboard::GridData RunnerDebugBlackboard::GetGridDataDebugValues() {
  // A second call gives the same grid but no relevant coordinates until new ones are added.
  return {grid_.Data(), gridOrigin_, grid_.CoordinateSystem().ForwardAxis, ConsumeRelevantCoordinates()};
}

std::string RunnerDebugBlackboard::GetGridDataDebugString() const {
  return Format("Origin: {0} \nForward: {1}\nData:\n\n", gridOrigin_, grid_.CoordinateSystem().ForwardAxis) +
         grid_.ToString();
}

std::string RunnerDebugBlackboard::TextOfLane(int lane, CellText textOf) const {
  const GridDimensions size = grid_.Size();
  std::string text;
  // The top row comes first, so the text reads like a side view with z running to the right.
  for (int y = size.Height - 1; y >= 0; --y) {
    for (int z = 0; z < size.Depth; ++z) text += textOf(grid_.GetData({lane, y, z}));
    text += '\n';
  }
  return text + '\n';
}

std::string RunnerDebugBlackboard::GetGridDataDebugStringGroupedByLane(int lane) const {
  return TextOfLane(
      lane, [](const CellSurfaceData& cell) { return Format("{0},{1},", cell.CellStartFill, cell.CellEndFill()); });
}

std::string RunnerDebugReporting::GetGridDataDebugStringGroupedByLane(int lane) const {
  return TextOfLane(
      lane, [](const CellSurfaceData& cell) { return Format("{0},{1},", cell.CellStartHeight, cell.CellEndHeight()); });
}

// ---- the way ----

void RunnerDebugBlackboard::AddPositionHistoryEntry(Vec3 position) {
  // Call once a frame: a second call with the same place makes each change 0.
  previousPosition_ = std::exchange(position_, position);
}

std::string RunnerDebugBlackboard::GetPositionHistoryString() const {
  std::string text;
  for (const int axis : {0, 1, 2}) {
    const float now = position_[axis], before = previousPosition_[axis];
    text += Format("{0}: {1} (∆{2}{3})\n", "XYZ"[axis], now, now > before ? "+" : "", now - before);
  }
  return text;
}

static std::string DeltaText(float component) {
  if (component == 0) return std::string(9, ' ');  // as wide as a number, so that the columns stay in line
  // -0.0000003 rounds to zero at six decimals, so it gets the plus as well.
  return Format("{0}{1:0.000000}", component >= -0.0000005f ? "+" : "", component);
}

void RunnerDebugBlackboard::AddPositionDelta(Vec3 newValue, std::string_view stepText) {
  // Ways of 0.2 and then 0.15 are written as +0.200000 and -0.050000.
  const Vec3 delta = newValue - std::exchange(previousDelta_, newValue);
  positions_ +=
      Format("({0},{1},{2}) because {3}\n", DeltaText(delta.x), DeltaText(delta.y), DeltaText(delta.z), stepText);
}

const std::string& RunnerDebugBlackboard::FlushLogs() {
  // The first step of the next frame must count from 0, not from the end of this one.
  previousDelta_ = Vec3(0);
  return consolidatedLogs_ = "RESULTS: \n" + GetPositionHistoryString() + std::exchange(results_, {}) + "\n" +
                             std::exchange(positions_, {}) + std::exchange(misc_, {});
}

}  // namespace Ostrel::Nembra::RunnerMode
