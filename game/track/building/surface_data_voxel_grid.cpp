/*
 * Turns positions on the road into cells and back, works out how far blocks and ramps fill a cell,
 * and finds the cell whose surface carries a runner. VoxelCoordinateSystem does the geometry;
 * fills come from a fitted box of cells or from the bounds of a mesh collider. The grid interface
 * turns fills into world heights, on which the checks for walkable cells, walls and ledges build.
 * Cell coordinates name the middle of a cell, so half cells are added or taken away wherever an
 * edge, a floor or a fill is meant.
 */
#include "game/track/building/surface_data_voxel_grid.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/log/log.h"
#include "engine/physics/colliders.h"
#include "engine/physics/collision_mesh.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "framework/values/axis_aligned_rotation_utilities.h"
#include "game/track/building/voxel_grid_log.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {

using VoxelMetrics::SurfaceVoxelSizeInMeters;

// ---- places ----

VoxelCoordinateSystem::VoxelCoordinateSystem(Vec3 worldOrigin, Vec3 forward)
    : WorldOrigin(worldOrigin),
      ForwardAxis(Normalized(forward)),
      RightAxis(Cross(Up, ForwardAxis)),
      ForwardAxisIndex(std::abs(forward.x) > std::abs(forward.z) ? 0 : 2),
      ForwardAxisSign((forward[ForwardAxisIndex] > 0) - (forward[ForwardAxisIndex] < 0)),
      RightAxisIndex(AxisAlignedRotationUtilities::GetRightAxisIndex(ForwardAxisIndex)),
      RightAxisSign(AxisAlignedRotationUtilities::GetRightAxisSign(ForwardAxisIndex, ForwardAxisSign)) {}

// A turn by quarter turns only swaps the horizontal components and changes their signs. With
// forward index 0 and sign 1, and right index 2 and sign -1, track (1, 2, 3) becomes world (3, 2,
// -1). The two indices must differ, or the second write would replace the first.
Vec3 VoxelCoordinateSystem::RotateTrackVectorToWorld(Vec3 track) const {
  Vec3 world{0, track.y, 0};
  world[RightAxisIndex] = static_cast<float>(RightAxisSign) * track.x;
  world[ForwardAxisIndex] = static_cast<float>(ForwardAxisSign) * track.z;
  return world;
}

// Undoes RotateTrackVectorToWorld: multiplying by the same sign of 1 or -1 a second time restores
// the value.
Vec3 VoxelCoordinateSystem::RotateWorldVectorToTrack(Vec3 world) const {
  return {static_cast<float>(RightAxisSign) * world[RightAxisIndex], world.y,
          static_cast<float>(ForwardAxisSign) * world[ForwardAxisIndex]};
}

// Scales before it turns, because the cell size is given along the road's own axes. WorldToLocal
// takes the same steps backwards, so a change to one needs the matching change in the other.
Vec3 VoxelCoordinateSystem::LocalToWorld(Vec3 cells) const {
  return WorldOrigin + RotateTrackVectorToWorld(cells * SurfaceVoxelSizeInMeters);
}

Vec3 VoxelCoordinateSystem::WorldToLocal(Vec3 position) const {
  return RotateWorldVectorToTrack(position - WorldOrigin) / SurfaceVoxelSizeInMeters;
}

// Cell n reaches from n - 0.5 to n + 0.5, so rounding finds the cell. In the default rounding mode
// a position exactly on a border goes to the even cell: 0.5 to 0, 1.5 to 2. The values must fit
// into an int.
static Coordinates Nearest(Vec3 cells) {
  const auto nearest = [](float value) { return static_cast<int>(std::nearbyint(value)); };
  return {nearest(cells.x), nearest(cells.y), nearest(cells.z)};
}

Coordinates VoxelCoordinateSystem::GetCoordinates(Vec3 worldPosition) const {
  return Nearest(WorldToLocal(worldPosition));
}

// The offset is added in cells, before the conversion, so that it is scaled and turned with the
// road: FrontCenter is half a cell ahead in the direction of travel, whichever world axis that is.
Vec3 VoxelCoordinateSystem::GetPosition(Coordinates cell, CellPoint point) const {
  return LocalToWorld(Vec3(cell.X, cell.Y, cell.Z) + GetLocalOffset(point));
}

Vec3 VoxelCoordinateSystem::GetLocalOffset(CellPoint point) {
  constexpr float Half = 0.5f;
  switch (point) {
    case CellPoint::Center: return Zero;
    case CellPoint::FrontCenter: return {0, 0, Half};
    case CellPoint::BackCenter: return {0, 0, -Half};
    case CellPoint::TopCenter: return {0, Half, 0};
    case CellPoint::BottomCenter: return {0, -Half, 0};
    case CellPoint::LeftCenter: return {-Half, 0, 0};
    case CellPoint::RightCenter: return {Half, 0, 0};
    case CellPoint::BackBottom: return {0, -Half, -Half};
    case CellPoint::FrontBottom: return {0, -Half, Half};
  }
  return Zero;
}

// The turn can make components negative, while an extent has to be positive.
Vec3 VoxelCoordinateSystem::GetCellWorldExtents() const {
  return glm::abs(RotateTrackVectorToWorld(SurfaceVoxelSizeInMeters));
}

Coordinates VoxelGridHelper::GetSizeInGrid(Vec3 metres) { return Nearest(metres / SurfaceVoxelSizeInMeters); }

Coordinates VoxelGridHelper::GetAdjacentCell(Coordinates cell, LaneChangeDirection direction) {
  return cell + (IsToTheLeft(direction) ? Coordinates::Left : Coordinates::Right);
}

// ---- cells ----

std::string CellSurfaceData::ToString() const {
  return Format("Cell@{0} {{Height:{1:0.00}, Slope:{2:0.00}}}", Coordinates, CellStartFill, CellSlope);
}

// Follows the line of the slope at the near and the far edge of the cell, measured from the cell's
// floor. With Slope 0.5 and Min at zero, the cell (0, 0, 1) goes from 0.5 to 1, and (0, 1, 2)
// above and beyond it from 0 to 0.5. Whether the cell lies inside the box is not checked; that is
// up to the caller.
CellSurfaceData VoxelFittedShape::GetHeightPercentilesForCell(Coordinates cell) const {
  const auto fill = [&](int row) {
    const int rowsBelow = cell.Y - Min.Y;
    return std::clamp(static_cast<float>(HeightCellsAtMinZ() - rowsBelow) + static_cast<float>(row - Min.Z) * Slope,
                      0.f, 1.f);
  };
  CellSurfaceData data{.Coordinates = cell};
  data.SetFillPercentiles({fill(cell.Z), fill(cell.Z + 1)});
  return data;
}

void VoxelGridHelper::BoundsAsRamp(const Bounds& rampBounds, float slopeSign, Vec3& rampOrigin, float& rampSlope) {
  const Vec3 min = rampBounds.Min(), max = rampBounds.Max();
  // The two conditions differ so that a sign of 0 picks max.y for both ends, which makes the slope
  // 0. The box needs some length along z, since the rise is divided by it.
  const float start = slopeSign > 0 ? min.y : max.y, end = slopeSign < 0 ? min.y : max.y;
  rampOrigin = {rampBounds.Centre.x, start, min.z};
  rampSlope = (end - start) / (max.z - min.z);
}

// The name is compared in lower case, and "incline" is looked for first, so a name that contains
// both words counts as rising.
int VoxelGridHelper::GetSlopeSignForMeshCollider(const MeshCollider& collider) {
  const std::string mesh = collider.Mesh() ? ToLower(collider.Mesh()->Name()) : "";
  return mesh.find("incline") != mesh.npos ? 1 : mesh.find("decline") != mesh.npos ? -1 : 0;
}

CellSurfaceData VoxelGridHelper::GetCellSurfaceHeightDataFromMeshCollider(const MeshCollider& collider,
                                                                          Vec3 cellWorldPosition, Vec3 trackForward) {
  const int sign = GetSlopeSignForMeshCollider(collider);
  if (sign == 0) return {.CellStartFill = 1};
  // With the middle of the cell as origin, the cell reaches from -0.5 to 0.5 along each axis, and
  // the slope comes out in cells for each cell.
  const VoxelCoordinateSystem cell(cellWorldPosition, trackForward);
  const Bounds box = collider.WorldBounds();
  // Turning can exchange the low and the high corner on an axis, so the box is built anew around
  // both converted corners.
  Bounds inCells{.Centre = cell.WorldToLocal(box.Min())};
  inCells.Encapsulate(cell.WorldToLocal(box.Max()));
  Vec3 start;
  float slope;
  BoundsAsRamp(inCells, static_cast<float>(sign), start, slope);
  const auto fillAt = [&](float z) {
    // Adding 0.5 measures from the floor instead of the middle. A rising box from -0.5 to 0.5 in
    // height and -1 to 1 in length has slope 0.5, which fills this cell from 0.25 to 0.75.
    return std::clamp(GetHeightAlongSlope(start.y, slope, z - start.z) + 0.5f, 0.f, 1.f);
  };
  CellSurfaceData data;
  data.SetFillPercentiles({fillAt(-0.5f), fillAt(0.5f)});
  return data;
}

// ---- surfaces ----

bool ISurfaceDataVoxelGrid::IsInRange(Coordinates cell, bool xCheck, bool yCheck, bool zCheck) const {
  // An axis that is not to be checked is put at 0, the first index.
  return Size().Contains(xCheck ? cell.X : 0, yCheck ? cell.Y : 0, zCheck ? cell.Z : 0);
}

float VoxelGridHelper::GetCellWorldHeightAtCellZ(const CellSurfaceData& data, Coordinates cell, float along,
                                                 const ISurfaceDataVoxelGrid& grid) {
  // The lowest float loses each comparison with a real height, so IsPointInsideVoxelShape is false
  // for points outside of the grid.
  if (!grid.IsInRange(cell)) return std::numeric_limits<float>::lowest();
  const float fill = data.GetCellFillPercentile(std::clamp(along, 0.f, 1.f));
  return grid.GetPositionOf(cell).y + (fill - 0.5f) * SurfaceVoxelSizeInMeters.y;
}

// From 0, the start of the cell, to 1, its end; beyond them outside of the cell.
static float AlongCell(const ISurfaceDataVoxelGrid& grid, Coordinates cell, Vec3 position) {
  // The difference runs from -0.5 to 0.5 within the cell: a local z of 3.25 in cell 3 gives 0.75.
  return grid.CoordinateSystem().WorldToLocal(position).z - static_cast<float>(cell.Z) + 0.5f;
}

float ISurfaceDataVoxelGrid::GetWorldHeightAt(Vec3 probePosition, Coordinates cell) const {
  return VoxelGridHelper::GetCellWorldHeightAtCellZ(GetData(cell), cell, AlongCell(*this, cell, probePosition), *this);
}
float ISurfaceDataVoxelGrid::GetWorldHeightAtCellStart(Coordinates cell) const {
  return VoxelGridHelper::GetCellWorldHeightAtCellZ(GetData(cell), cell, 0, *this);
}
float ISurfaceDataVoxelGrid::GetWorldHeightAtCellEnd(Coordinates cell) const {
  return VoxelGridHelper::GetCellWorldHeightAtCellZ(GetData(cell), cell, 1, *this);
}

std::optional<ISurfaceDataVoxelGrid::Surface> ISurfaceDataVoxelGrid::SurfaceOf(std::optional<Coordinates> found,
                                                                               Vec3 position) const {
  if (!found) return {};
  const CellSurfaceData data = GetData(*found);
  // Not clamped, unlike in GetCellWorldHeightAtCellZ: half a cell past the end of a ramp from 0.5
  // to 1, `along` is 1.5 and the fill 1.25.
  const float fill = data.GetCellFillPercentile(AlongCell(*this, *found, position));
  return Surface{GetPositionOf(*found).y + (fill - 0.5f) * SurfaceVoxelSizeInMeters.y, data};
}

bool ISurfaceDataVoxelGrid::IsWalkable(Coordinates cell) const {
  const CellSurfaceData data = GetData(cell);
  if (data.IsEmpty()) return false;
  const Coordinates above = cell + Coordinates::Up;
  // A ramp can be walked on whatever lies above it. A full block counts only if the cell above is
  // air or beyond the grid, as otherwise the surface is further up.
  return !data.IsCompletelyFilled() || !IsInRange(above) || GetData(above).IsEmpty();
}

bool ISurfaceDataVoxelGrid::IsPointInsideVoxelShape(Vec3 worldPoint) const {
  return worldPoint.y < GetWorldHeightAt(worldPoint, GetCoordinates(worldPoint));
}

std::string ISurfaceDataVoxelGrid::ToString() const {
  return FormatGridString(
      Size(), [this](Coordinates cell) { return Format("{0:0.0},", GetData(cell).GetCellFillPercentile(0.5f)); });
}

// A full block also reaches the top at its end and gives 1. The step down needs a current cell
// that ends at its floor and a ramp ahead that starts at the full height of the row below.
int VoxelSurfaceWalkableStatus::GetRampCoordinateChange(const CellSurfaceData& current,
                                                        const CellSurfaceData& aheadGround) {
  if (VoxelSurfaceHelper::DoesInclineToTop(current)) return 1;
  return current.CellEndFill() <= 0 && aheadGround.CellStartFill >= 1 && aheadGround.CellSlope < 0 ? -1 : 0;
}

VoxelSurfaceWalkableStatus::VoxelSurfaceWalkableStatus(const ISurfaceDataVoxelGrid& grid, Coordinates cell)
    : SurfaceData(grid.GetData(cell)) {
  const CellSurfaceData groundAhead = grid.GetData(cell + Coordinates::ForwardDown);
  const int rise = GetRampCoordinateChange(SurfaceData, groundAhead);
  NextCoordinates = cell + Coordinates{0, rise, 1};
  NextCellSurfaceData = grid.GetData(NextCoordinates);
  // Both sides are measured from the floor of the current cell. After a ramp from 0.5 to 1 the
  // rise is 1: a next cell starting at 0 is level with it, one starting at 0.25 is a wall.
  EndsInWall = static_cast<float>(rise) + NextCellSurfaceData.CellStartFill > SurfaceData.CellEndFill();
  // Compares the row below on both sides of the border, whatever the rise. In the lowest row both
  // are air, so there is no ledge.
  EndsInLedge = groundAhead.CellStartFill < grid.GetData(cell + Coordinates::Down).CellEndFill();
}

// ---- searching ----

std::optional<Coordinates> VoxelGridHelper::DoBoundsCheck(const ISurfaceDataVoxelGrid& grid, Coordinates start,
                                                          bool clamp) {
  const auto [width, height, depth] = grid.Size();
  if (grid.IsInRange(start)) return start;
  if (!clamp) {
    LogError(Format("Starting cell outside of grid: {0}, ({1} {2} {3})", start, width, height, depth));
    return {};
  }
  // Without this check a dimension of 0 would give std::clamp an upper limit of -1, below its
  // lower one, which is undefined.
  if (grid.Size().Volume() == 0) throw InvalidArgument("A grid without cells has no nearest one.", "grid");
  return Coordinates{std::clamp(start.X, 0, width - 1), std::clamp(start.Y, 0, height - 1),
                     std::clamp(start.Z, 0, depth - 1)};
}

std::optional<Coordinates> VoxelGridHelper::SearchForNearestSurface(const ISurfaceDataVoxelGrid& grid,
                                                                    Coordinates start, bool clampInputToGrid,
                                                                    CellSearchDebugOutput* debug) {
  const int top = grid.Size().Height - 1;
  // The height is always brought into the grid, so without clamping only X and Z can make the
  // search fail.
  const auto inside =
      DoBoundsCheck(grid, {start.X, std::clamp(start.Y, 0, std::max(top, 0)), start.Z}, clampInputToGrid);
  if (!inside) return {};
  Coordinates cell = *inside;
  const auto read = [&] {
    if (debug) debug->SearchedCoordinates.push_back(cell);
    return grid.GetData(cell);
  };

  CellSurfaceData data = read();
  if (!data.IsEmpty()) {
    // Climbs out of solid ground. If rows 0 and 1 are full and 2 is air, a start in 0 returns 2,
    // whose floor is the top of row 1. A column that is full to the top returns its top cell.
    for (; data.IsCompletelyFilled() && cell.Y < top; data = read()) ++cell.Y;
    return cell;
  }
  while (--cell.Y >= 0) {
    if (!read().IsEmpty()) return cell;
  }
  // Only air lies below, so the search goes up from the start: first to something solid, then on
  // to the first cell that is not full. With a block in row 2 and air around it, a start in 0
  // returns row 3.
  bool isAboveGround = false;
  for (cell.Y = inside->Y + 1; cell.Y <= top; ++cell.Y) {
    data = read();
    if (isAboveGround && !data.IsCompletelyFilled()) return cell;
    isAboveGround |= !data.IsEmpty();
  }
  cell.Y = top;
  return isAboveGround ? std::optional(cell) : std::nullopt;
}

}  // namespace Ostrel::Nembra::RunnerMode
