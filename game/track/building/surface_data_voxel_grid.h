#pragma once
#include <optional>
#include <string>

#include "engine/math/bounds.h"
#include "engine/objects/layers.h"
#include "framework/grids/grid_3d.h"
#include "game/track/lanes/track_lane_follower.h"

namespace Ostrel::Nembra::RunnerMode {

// The solid share of a cell: 0 its floor, 1 its top. Cells are air (empty), a block (full) or a ramp.
struct CellSurfaceData {
  float CellStartFill = 0;  // height where a runner enters the cell
  float CellSlope = 0;  // height at the far end minus CellStartFill

  float CellEndFill() const { return CellStartFill + CellSlope; }
  bool IsEmpty() const { return CellStartFill <= 0 && CellEndFill() <= 0; }
  bool IsCompletelyFilled() const { return CellStartFill >= 1 && CellEndFill() >= 1; }
  // `along` from 0, the start, to 1, the end.
  float GetCellFillPercentile(float along) const { return CellStartFill + CellSlope * along; }
  std::string ToString(Coordinates cell) const;  // "Cell@(0, 1, 4) {Height:0.50, Slope:0.25}"
};

// Converts between the world and cells: X to the right of the road, Y up, Z along it. Roads run along the world's axes.
class VoxelCoordinateSystem {
 public:
  // `worldOrigin` is the middle of the cell (0, 0, 0); `forward` snaps to the nearest axis.
  VoxelCoordinateSystem(Vec3 worldOrigin, Vec3 forward);

  Vec3 LocalToWorld(Vec3 cells) const;  // `cells`: distance from the middle of the first cell
  Vec3 WorldToLocal(Vec3 position) const;
  Coordinates GetCoordinates(Vec3 worldPosition) const;
  // `inCell` in cells from the middle: (0, -0.5, 0.5) is the lower edge of the far end.
  Vec3 GetPosition(Coordinates cell, Vec3 inCell = Vec3(0)) const;

 private:
  Vec3 origin_, forward_, right_;
};

// A box of cells, flat or with a slope, to fill a grid with.
struct VoxelFittedShape {
  Coordinates Min, Size;
  float Slope = 0;  // cells of height for each cell of length; 0 is flat

  CellSurfaceData GetHeightPercentilesForCell(Coordinates cell) const;
};

// How the road goes on after a cell in which a runner stands.
struct VoxelSurfaceWalkableStatus {
  Coordinates NextCoordinates;  // the cell that he enters next: higher after a slope up, lower before one down
  CellSurfaceData SurfaceData, NextCellSurfaceData;
  bool EndsInWall;  // the next cell begins higher than this one ends
  bool EndsInLedge;  // the ground below drops
};

struct VoxelGridHelper {
  static Coordinates GetAdjacentCell(Coordinates cell, LaneChangeDirection direction);  // on the next lane
  static Coordinates GetSizeInGrid(Vec3 metres);  // rounded; halves go to the even number

  // Reads a box, turned so that the road runs along z, as a ramp: it rises through the whole box if slopeSign is above
  // 0, falls if it is below, and else lies flat on the top. `rampOrigin` is where it begins, `rampSlope` its rise for
  // each metre.
  static void BoundsAsRamp(const Bounds& rampBounds, float slopeSign, Vec3& rampOrigin, float& rampSlope);
  static float GetHeightAlongSlope(float rampStartHeight, float slope, float distanceFromRampStart) {
    return slope * distanceFromRampStart + rampStartHeight;
  }
};

// The surface of a stretch, in cells, to ask where a runner or a guard can stand.
class SurfaceDataVoxelGrid {
 public:
  SurfaceDataVoxelGrid(VoxelCoordinateSystem place, GridDimensions size) : Place(place), cells_(size) {}
  void Fill(const VoxelFittedShape& shape);
  // Reads the surface from the colliders that the physics has at the time.
  void FillFromColliders(LayerMask ground);

  CellSurfaceData GetData(Coordinates cell) const;  // returns air outside of the grid
  bool IsWalkable(Coordinates cell) const;
  VoxelSurfaceWalkableStatus GetWalkableStatus(Coordinates cell) const;
  // Height in metres; the lowest float outside of the grid.
  float GetWorldHeightAt(Vec3 probePosition, Coordinates cell) const;
  bool IsPointInsideVoxelShape(Vec3 worldPoint) const;
  // Height in metres of the surface below a place, or above it if none is below or the place is inside something solid.
  // Places beside the grid use its outermost cells.
  std::optional<float> TryFindSurfaceFirstBelowThenAbove(Vec3 position) const;
  GridDimensions Size() const { return cells_.Dimensions(); }
  std::string ToString() const;  // for each lane, from the top layer down, the fill in the middle of each cell

  const VoxelCoordinateSystem Place;

 private:
  Grid3D<CellSurfaceData> cells_;
};

}  // namespace Ostrel::Nembra::RunnerMode
