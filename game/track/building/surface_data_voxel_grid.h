#pragma once
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/bounds.h"
#include "framework/grids/volumes.h"
#include "game/track/lanes/track_lane_follower.h"

namespace engine {
class Collider;
class MeshCollider;
}  // namespace engine

namespace Ostrel::Nembra::RunnerMode {

// The solid share of a cell: 0 its floor, 1 its top. Cells are air (empty), a block (full) or a ramp.
struct CellSurfaceData {
  GameCore::Coordinates Coordinates;
  float CellStartHeight = 0;  // not used
  float CellStartFill = 0;  // height where a runner enters the cell
  float CellSlope = 0;  // height at the far end minus CellStartFill

  float CellEndFill() const { return CellStartFill + CellSlope; }
  float CellEndHeight() const { return CellStartHeight + CellSlope; }
  Vec2 FillPercentiles() const { return {CellStartFill, CellEndFill()}; }
  void SetFillPercentiles(Vec2 fill) {
    CellStartFill = fill.x;
    CellSlope = fill.y - fill.x;
  }
  bool IsEmpty() const { return CellStartFill <= 0 && CellEndFill() <= 0; }
  bool IsCompletelyFilled() const { return CellStartFill >= 1 && CellEndFill() >= 1; }
  // `along` from 0, the start, to 1, the end.
  float GetCellFillPercentile(float along) const { return CellStartFill + CellSlope * along; }
  std::string ToString() const;  // "Cell@(0, 1, 4) {Height:0.50, Slope:0.25}"
};

// Converts between the world and cells: X to the right of the road, Y up, Z along it. Roads run along the world's axes,
// so `track` vectors (right, up, ahead) are turned by quarter turns.
struct VoxelCoordinateSystem {
  enum class CellPoint {
    Center,
    FrontCenter,
    BackCenter,
    TopCenter,
    BottomCenter,
    LeftCenter,
    RightCenter,
    BackBottom,
    FrontBottom
  };

  VoxelCoordinateSystem() = default;
  // `worldOrigin` is the middle of the cell (0, 0, 0); `forward` counts as the nearest axis, z if it lies between two.
  VoxelCoordinateSystem(Vec3 worldOrigin, Vec3 forward);

  Vec3 RotateTrackVectorToWorld(Vec3 track) const;
  Vec3 RotateTrackVectorComponentsToWorld(float right, float up, float forward) const {
    return RotateTrackVectorToWorld({right, up, forward});
  }
  Vec3 RotateWorldVectorToTrack(Vec3 world) const;
  Vec3 LocalToWorld(Vec3 cells) const;  // `cells`: distance from the middle of the first cell
  Vec3 WorldToLocal(Vec3 position) const;
  Coordinates GetCoordinates(Vec3 worldPosition) const;
  Vec3 GetPosition(Coordinates cell, CellPoint point = CellPoint::Center) const;
  static Vec3 GetLocalOffset(CellPoint point);  // in cells, from the middle
  Vec3 GetCellWorldExtents() const;  // metres, whole edges

  Vec3 WorldOrigin{0}, ForwardAxis{0, 0, 1}, RightAxis{1, 0, 0};
  int ForwardAxisIndex = 2, ForwardAxisSign = 1;  // the world's axis along which the road runs: 0 x, 2 z
  int RightAxisIndex = 0, RightAxisSign = 1;
};

// The surface of the road in cells, to ask where a runner or a guard can stand. Heights are metres in the world.
class ISurfaceDataVoxelGrid {
 public:
  struct Surface {
    float Height;
    CellSurfaceData Cell;
  };

  virtual ~ISurfaceDataVoxelGrid() = default;
  virtual const VoxelCoordinateSystem& CoordinateSystem() const = 0;
  virtual GridDimensions Size() const = 0;
  virtual CellSurfaceData GetData(Coordinates cell) const = 0;  // air outside of the grid
  virtual Collider* GetAdditionalData(Coordinates /*cell*/) const { return nullptr; }  // what the cell is made of
  // The surface below a position, or above it if none is below or the position is inside something solid. Positions
  // beside the grid use its outermost cells.
  virtual std::optional<Surface> TryFindSurfaceFirstBelowThenAbove(Vec3 position) const = 0;

  Coordinates GetCoordinates(Vec3 worldPosition) const { return CoordinateSystem().GetCoordinates(worldPosition); }
  Vec3 GetPositionOf(Coordinates cell) const { return CoordinateSystem().GetPosition(cell); }
  bool IsInRange(Coordinates cell, bool xCheck = true, bool yCheck = true, bool zCheck = true) const;
  // The lowest float outside of the grid.
  float GetWorldHeightAt(Vec3 probePosition, Coordinates cell) const;
  float GetWorldHeightAtCellStart(Coordinates cell) const;
  float GetWorldHeightAtCellEnd(Coordinates cell) const;

  bool IsWalkable(Coordinates cell) const;
  bool IsPointInsideVoxelShape(Vec3 worldPoint) const;
  std::string ToString() const;  // for each lane, from the top layer down, the fill in the middle of each cell

 protected:
  // The surface of the cell that a search found below or above a position. A ramp goes on beyond its cell.
  std::optional<Surface> SurfaceOf(std::optional<Coordinates> found, Vec3 position) const;
};

// A box of cells, flat or with a slope, to fill a grid with.
struct VoxelFittedShape {
  Coordinates Min, Size;
  float Slope = 0;  // cells of height for each cell of length; 0 is flat

  Coordinates Max() const { return Min + Size; }
  int HeightCellsAtMinZ() const { return Slope <= 0 ? Size.Y : 0; }  // a slope down begins at its full height
  CellSurfaceData GetHeightPercentilesForCell(Coordinates cell) const;
};

struct VoxelSurfaceHelper {
  static constexpr float FloatingPointThreshold = std::numeric_limits<float>::denorm_min();  // the lowest above 0
  static constexpr float CellTopThreshold = 1;
  static bool DoesInclineToTop(const CellSurfaceData& cell) { return cell.CellEndFill() >= CellTopThreshold; }
};

// How the road goes on after a cell in which a runner stands.
struct VoxelSurfaceWalkableStatus {
  VoxelSurfaceWalkableStatus(const ISurfaceDataVoxelGrid& grid, Coordinates cell);
  // Rows up or down to the next cell, for the ground one row below that cell.
  static int GetRampCoordinateChange(const CellSurfaceData& current, const CellSurfaceData& aheadGround);
  void OverrideLedgeSetting(bool endsInLedge) { EndsInLedge = endsInLedge; }

  Coordinates NextCoordinates;  // the cell that he enters next: higher after a slope up, lower before one down
  CellSurfaceData SurfaceData, NextCellSurfaceData;
  bool EndsInWall;  // the next cell begins higher than this one ends
  bool EndsInLedge;  // the ground below drops
};

struct VoxelGridHelper {
  struct CellSearchDebugOutput {
    std::vector<Coordinates> SearchedCoordinates;
  };
  // The cell of the surface nearest to a cell: below it, or above it if it is solid or there is only air below. Without
  // clamping, a start beside the grid is an error.
  static std::optional<Coordinates> SearchForNearestSurface(const ISurfaceDataVoxelGrid& grid, Coordinates start,
                                                            bool clampInputToGrid,
                                                            CellSearchDebugOutput* debug = nullptr);
  // The start of a search: empty, after an error in the log, if it lies outside of the grid and is not clamped.
  static std::optional<Coordinates> DoBoundsCheck(const ISurfaceDataVoxelGrid& grid, Coordinates start, bool clamp);

  static Coordinates GetAdjacentCell(Coordinates cell, LaneChangeDirection direction);  // on the next lane
  static Coordinates GetSizeInGrid(Vec3 metres);  // rounded; halves go to the even number
  // `along` from 0, the start of the cell, to 1, its end.
  static float GetCellWorldHeightAtCellZ(const CellSurfaceData& data, Coordinates cell, float along,
                                         const ISurfaceDataVoxelGrid& grid);

  // Reads a box, turned so that the road runs along z, as a ramp: it rises through the whole box if slopeSign is above
  // 0, falls if it is below, and else lies flat on the top. `rampOrigin` is where it begins, `rampSlope` its rise for
  // each metre.
  static void BoundsAsRamp(const Bounds& rampBounds, float slopeSign, Vec3& rampOrigin, float& rampSlope);
  static float GetHeightAlongSlope(float rampStartHeight, float slope, float distanceFromRampStart) {
    return slope * distanceFromRampStart + rampStartHeight;
  }
  // 1 or -1 if the name of the mesh contains "Incline" or "Decline"; all other meshes count as blocks.
  static int GetSlopeSignForMeshCollider(const MeshCollider& collider);
  static CellSurfaceData GetCellSurfaceHeightDataFromMeshCollider(const MeshCollider& collider, Vec3 cellWorldPosition,
                                                                  Vec3 trackForward);
};

}  // namespace Ostrel::Nembra::RunnerMode
