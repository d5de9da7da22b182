#pragma once
#include <optional>
#include <string>

#include "engine/math/vector.h"
#include "engine/objects/layers.h"
#include "framework/grids/grid_3d.h"

namespace Ostrel::Nembra::RunnerMode {

// How much of a cell of the road is solid: 0 at its floor, 1 at its top. An empty one is air, a full one a block, all
// else a ramp.
struct CellSurfaceData {
  float CellStartFill = 0;  // where one enters it
  float CellSlope = 0;  // what the end has more than the start

  float CellEndFill() const { return CellStartFill + CellSlope; }
  bool IsEmpty() const { return CellStartFill <= 0 && CellEndFill() <= 0; }
  bool IsCompletelyFilled() const { return CellStartFill >= 1 && CellEndFill() >= 1; }
  float GetCellFillPercentile(float along) const { return CellStartFill + CellSlope * along; }  // 0 start, 1 end
};

// Cells in the world: X to the right of the road, Y up, Z along it. Roads lead in one of four directions.
class VoxelCoordinateSystem {
 public:
  VoxelCoordinateSystem(Vec3 worldOrigin, Vec3 forward);  // middle of the cell (0, 0, 0); the nearest axis counts

  Vec3 LocalToWorld(Vec3 cells) const;  // fractions of cells, from the middle of the first one
  Vec3 WorldToLocal(Vec3 position) const;
  Coordinates GetCoordinates(Vec3 worldPosition) const;
  Vec3 GetPosition(Coordinates cell, Vec3 inCell = Vec3(0)) const;  // (0, -0.5, 0.5): the lower edge of its end

 private:
  Vec3 origin_, forward_, right_;
};

// The cells that a piece fills.
struct VoxelFittedShape {
  Coordinates Min, Size;
  float Slope = 0;  // cells of height for each cell of length; 0 is flat

  CellSurfaceData GetHeightPercentilesForCell(Coordinates cell) const;
};

// The surface of a stretch, for whoever asks where one can stand.
class SurfaceDataVoxelGrid {
 public:
  SurfaceDataVoxelGrid(VoxelCoordinateSystem place, GridDimensions size) : Place(place), cells_(size) {}
  void Fill(const VoxelFittedShape& shape);
  // With the surfaces that physics has there now.
  void FillFromColliders(LayerMask ground);

  CellSurfaceData GetData(Coordinates cell) const;  // air beyond the grid
  bool IsWalkable(Coordinates cell) const;
  // Metres; the lowest number there is beyond the grid.
  float GetWorldHeightAt(Vec3 probePosition, Coordinates cell) const;
  bool IsPointInsideVoxelShape(Vec3 worldPoint) const;
  // The surface under a place; where there is none, or the place lies inside of something, the one above. Places beside
  // the grid belong to its outermost cells.
  std::optional<float> TryFindSurfaceFirstBelowThenAbove(Vec3 position) const;
  GridDimensions Size() const { return cells_.Dimensions(); }
  std::string ToString() const;  // lane after lane, each from above: how full every cell is where one enters it

  const VoxelCoordinateSystem Place;

 private:
  Grid3D<CellSurfaceData> cells_;
};

}  // namespace Ostrel::Nembra::RunnerMode
