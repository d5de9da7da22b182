#include "game/track/building/surface_data_voxel_grid.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/physics/queries.h"
#include "engine/text/format.h"
#include "game/track/building/voxel_grid_log.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {

using VoxelMetrics::SurfaceVoxelSizeInMeters;

// ---- places ----

VoxelCoordinateSystem::VoxelCoordinateSystem(Vec3 worldOrigin, Vec3 forward)
    : origin_(worldOrigin),
      forward_(std::abs(forward.x) > std::abs(forward.z) ? Vec3(std::copysign(1.0f, forward.x), 0, 0)
                                                         : Vec3(0, 0, std::copysign(1.0f, forward.z))),
      right_(glm::cross(Up, forward_)) {}

Vec3 VoxelCoordinateSystem::LocalToWorld(Vec3 cells) const {
  const Vec3 metres = cells * SurfaceVoxelSizeInMeters;
  return origin_ + right_ * metres.x + Up * metres.y + forward_ * metres.z;
}

Vec3 VoxelCoordinateSystem::WorldToLocal(Vec3 position) const {
  const Vec3 from = position - origin_;
  return Vec3(Dot(from, right_), from.y, Dot(from, forward_)) / SurfaceVoxelSizeInMeters;
}

static Coordinates Nearest(Vec3 cells) {
  const auto nearest = [](float value) { return static_cast<int>(std::nearbyint(value)); };
  return {nearest(cells.x), nearest(cells.y), nearest(cells.z)};
}

Coordinates VoxelCoordinateSystem::GetCoordinates(Vec3 worldPosition) const {
  return Nearest(WorldToLocal(worldPosition));
}

Vec3 VoxelCoordinateSystem::GetPosition(Coordinates cell, Vec3 inCell) const {
  return LocalToWorld(Vec3(cell.X, cell.Y, cell.Z) + inCell);
}

Coordinates VoxelGridHelper::GetSizeInGrid(Vec3 metres) { return Nearest(metres / SurfaceVoxelSizeInMeters); }

Coordinates VoxelGridHelper::GetAdjacentCell(Coordinates cell, LaneChangeDirection direction) {
  return cell + (IsToTheLeft(direction) ? Coordinates::Left : Coordinates::Right);
}

// ---- surfaces ----

std::string CellSurfaceData::ToString(Coordinates cell) const {
  return Format("Cell@{0} {{Height:{1:0.00}, Slope:{2:0.00}}}", cell, CellStartFill, CellSlope);
}

void VoxelGridHelper::BoundsAsRamp(const Bounds& rampBounds, float slopeSign, Vec3& rampOrigin, float& rampSlope) {
  const Vec3 min = rampBounds.Min(), max = rampBounds.Max();
  const float start = slopeSign > 0 ? min.y : max.y, end = slopeSign < 0 ? min.y : max.y;
  rampOrigin = {rampBounds.Centre.x, start, min.z};
  rampSlope = (end - start) / (max.z - min.z);
}

CellSurfaceData VoxelFittedShape::GetHeightPercentilesForCell(Coordinates cell) const {
  if (Slope == 0) return {1, 0};
  const float base = Slope < 0 ? static_cast<float>(Size.Y) : 0;  // a slope down begins at its full height
  const auto fill = [&](int row) {
    const float height = base + static_cast<float>(row - Min.Z) * Slope - static_cast<float>(cell.Y - Min.Y);
    return std::clamp(height, 0.0f, 1.0f);
  };
  return {fill(cell.Z), fill(cell.Z + 1) - fill(cell.Z)};
}

void SurfaceDataVoxelGrid::Fill(const VoxelFittedShape& shape) {
  const GridDimensions size{shape.Size.X, shape.Size.Y, shape.Size.Z};
  for (const Coordinates cell : RectangularVolumeCoordinates(size, shape.Min)) {
    if (cells_.ContainsCoordinates(cell)) cells_.Set(cell, shape.GetHeightPercentilesForCell(cell));
  }
}

CellSurfaceData SurfaceDataVoxelGrid::GetData(Coordinates cell) const {
  const CellSurfaceData* found = cells_.Find(cell);
  return found ? *found : CellSurfaceData{};
}

bool SurfaceDataVoxelGrid::IsWalkable(Coordinates cell) const {
  const CellSurfaceData data = GetData(cell);
  if (data.IsEmpty()) return false;
  return !data.IsCompletelyFilled() || GetData(cell + Coordinates::Up).IsEmpty();
}

VoxelSurfaceWalkableStatus SurfaceDataVoxelGrid::GetWalkableStatus(Coordinates cell) const {
  const CellSurfaceData here = GetData(cell), groundAhead = GetData(cell + Coordinates::ForwardDown);
  int rise = 0;
  if (here.CellEndFill() >= 1) {
    rise = 1;
  } else if (here.CellEndFill() <= 0 && groundAhead.CellStartFill >= 1 && groundAhead.CellSlope < 0) {
    rise = -1;
  }
  const Coordinates next = cell + Coordinates{0, rise, 1};
  const CellSurfaceData ahead = GetData(next);
  return {.NextCoordinates = next,
          .SurfaceData = here,
          .NextCellSurfaceData = ahead,
          .EndsInWall = static_cast<float>(rise) + ahead.CellStartFill > here.CellEndFill(),
          .EndsInLedge = groundAhead.CellStartFill < GetData(cell + Coordinates::Down).CellEndFill()};
}

float SurfaceDataVoxelGrid::GetWorldHeightAt(Vec3 probePosition, Coordinates cell) const {
  if (!cells_.ContainsCoordinates(cell)) return std::numeric_limits<float>::lowest();
  const float along = std::clamp(Place.WorldToLocal(probePosition).z - static_cast<float>(cell.Z) + 0.5f, 0.0f, 1.0f);
  return Place.GetPosition(cell, {0, GetData(cell).GetCellFillPercentile(along) - 0.5f, 0}).y;
}

bool SurfaceDataVoxelGrid::IsPointInsideVoxelShape(Vec3 worldPoint) const {
  return worldPoint.y < GetWorldHeightAt(worldPoint, Place.GetCoordinates(worldPoint));
}

// One ray down at each end of a cell finds the height of the ground there; the slope joins both. Cells below a surface
// stay empty, because a ray reports no collider that it starts inside.
void SurfaceDataVoxelGrid::FillFromColliders(LayerMask ground) {
  constexpr float JustInside = 0.49f;
  const auto heightAt = [&](int x, int y, float z) {  // from the floor of this cell, 0 to 1
    const Vec3 above = Place.LocalToWorld({x, static_cast<float>(y) + 0.5f, z});
    const Hit hit = RayCast(above, -Up, SurfaceVoxelSizeInMeters.y, ground, Triggers::Ignore);
    return hit.Collider ? 1 - hit.Distance / SurfaceVoxelSizeInMeters.y : 0;
  };
  for (const Coordinates cell : cells_.Coordinates()) {
    const auto row = static_cast<float>(cell.Z);
    const float start = heightAt(cell.X, cell.Y, row - JustInside), end = heightAt(cell.X, cell.Y, row + JustInside);
    cells_.Set(cell, {start, end - start});
  }
}

std::optional<float> SurfaceDataVoxelGrid::TryFindSurfaceFirstBelowThenAbove(Vec3 position) const {
  const auto [width, height, depth] = cells_.Dimensions();
  Coordinates cell = Place.GetCoordinates(position);
  cell = {std::clamp(cell.X, 0, width - 1), std::clamp(cell.Y, 0, height - 1), std::clamp(cell.Z, 0, depth - 1)};
  const auto heightOf = [&](int y) { return GetWorldHeightAt(position, {cell.X, y, cell.Z}); };
  for (int y = cell.Y; y >= 0; --y) {
    const bool isOpenAbove = y < cell.Y || !GetData({cell.X, y, cell.Z}).IsCompletelyFilled();
    if (isOpenAbove && !GetData({cell.X, y, cell.Z}).IsEmpty()) return heightOf(y);
    if (!isOpenAbove) break;  // the place lies inside a solid cell, so look above
  }
  for (int y = cell.Y; y < height; ++y) {
    if (IsWalkable({cell.X, y, cell.Z})) return heightOf(y);
  }
  return std::nullopt;
}

std::string SurfaceDataVoxelGrid::ToString() const {
  return FormatGridString(
      Size(), [this](Coordinates cell) { return Format("{0:0.0},", GetData(cell).GetCellFillPercentile(0.5f)); });
}

}  // namespace Ostrel::Nembra::RunnerMode
