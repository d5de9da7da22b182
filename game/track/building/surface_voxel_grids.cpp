/*
 * Provides the road's surface from three sources: colliders near the runner, the blueprint of a
 * track segment, and a stored copy of cells. The collider grid rebuilds a small block of cells
 * when the runner enters another cell, while the segment wrapper places its blueprint's cells in
 * the world and hands cells beyond its end to a wrapper of the following segment. Cells found
 * nowhere read as air. Both searches pick a cell first and leave the height to SurfaceOf.
 */
#include "game/track/building/surface_voxel_grids.h"

#include <array>

#include "engine/physics/colliders.h"
#include "framework/values/math_utility.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"

namespace Ostrel::Nembra::RunnerMode {

static CellSurfaceData DataAt(const Grid3D<CellSurfaceData>& grid, Coordinates cell) {
  const CellSurfaceData* const data = grid.Find(cell);
  return data ? *data : CellSurfaceData{.Coordinates = cell};
}

// ---- around the runner ----

void ColliderShapeDrivenSurfaceVoxelGrid::Update(Vec3 position, Vec3 trackForward, Vec3 startOfLanePoint,
                                                 LayerMask colliderMask) {
  constexpr float SearchRadius = 3.1f;  // metres
  // Compared in the grid as last placed. While the position stays in the same cell the old cells
  // are kept, even if the other arguments differ.
  const bool isStillValid = runner_ && GetCoordinates(position) == GetCoordinates(*runner_);
  if (isStillValid) return;
  runner_ = position;
  // Has to come before the cells are read, because ReadCell takes their positions from place_. The
  // colliders are gathered once and shared by all cells.
  RecenterGrid(position, trackForward, startOfLanePoint);
  std::array<ColliderRef, 32> buffer;
  const auto colliders = OverlapSphere(position, SearchRadius, buffer, colliderMask);
  for (const Coordinates cell : cells_.Coordinates()) cells_.Set(cell, ReadCell(cell, trackForward, colliders));
}

// Lays cells along the lane from its start, half a cell up and ahead so that the first one begins
// there, and snaps the runner to the middle of his cell. The grid thus moves in whole cells and
// stays aligned with the lane. Its origin is one cell to the left, two down and two back, so the
// runner is in cell (1, 2, 2).
void ColliderShapeDrivenSurfaceVoxelGrid::RecenterGrid(Vec3 pawnPosition, Vec3 trackForward, Vec3 startOfLanePoint) {
  const Vec3 firstCell = VoxelCoordinateSystem(startOfLanePoint, trackForward).LocalToWorld({0, 0.5f, 0.5f});
  const VoxelCoordinateSystem lane(firstCell, trackForward);
  const VoxelCoordinateSystem runner(lane.GetPosition(lane.GetCoordinates(pawnPosition)), trackForward);
  place_ = {runner.GetPosition({-1, -2, -2}), trackForward};
}

ColliderShapeDrivenSurfaceVoxelGrid::Cell ColliderShapeDrivenSurfaceVoxelGrid::ReadCell(
    Coordinates cell, Vec3 trackForward, std::span<const ColliderRef> colliders) const {
  constexpr Vec3 CellCheck{2.85f, 1.9f, 1.9f};  // metres, whole edges, along the axes of the world
  const Vec3 middle = GetPositionOf(cell);
  const int found = MathUtility::GetColliderIntersecting({middle, CellCheck * 0.5f}, colliders, 0);
  Collider* const source = found < 0 ? nullptr : colliders[found].Get();
  // Starts as a full block, which is what a box collider keeps. A mesh replaces it with its own
  // fill; no collider, or one of another kind, gives air without a source.
  CellSurfaceData data{.CellStartFill = 1};
  if (const auto* const mesh = dynamic_cast<const MeshCollider*>(source)) {
    data = VoxelGridHelper::GetCellSurfaceHeightDataFromMeshCollider(*mesh, middle, trackForward);
  } else if (!dynamic_cast<const BoxCollider*>(source)) {
    return {{.Coordinates = cell}, nullptr};
  }
  // Set last, because the data read from a mesh comes without the coordinates of this cell.
  data.Coordinates = cell;
  return {data, source};
}

ColliderShapeDrivenSurfaceVoxelGrid::Cell ColliderShapeDrivenSurfaceVoxelGrid::CellAt(Coordinates cell) const {
  const Cell* const found = cells_.Find(cell);
  return found ? *found : Cell();
}

std::optional<ISurfaceDataVoxelGrid::Surface> ColliderShapeDrivenSurfaceVoxelGrid::TryFindSurfaceFirstBelowThenAbove(
    Vec3 position) const {
  return SurfaceOf(VoxelGridHelper::SearchForNearestSurface(*this, GetCoordinates(position), true), position);
}

// ---- of a stretch ----

TrackSegmentVoxelGridWrapper::TrackSegmentVoxelGridWrapper(const TrackSegment* segment, bool isPreview)
    : isPreview_(isPreview) {
  // Relies on isPreview_ being set already, as Update reads it to decide about the next segment.
  Update(segment);
}

void TrackSegmentVoxelGridWrapper::Update(const TrackSegment* segment) {
  // Without a segment the surface, place and next wrapper stay as they were.
  if (!segment) return;
  surface_ = segment->Blueprint->PopulateVoxelGridData();
  const SceneObject& root = segment->Owner();
  // The first cell begins at the root, and ends at the height of the road.
  const Vec3 firstCell =
      VoxelCoordinateSystem(root.Position(), root.Forward())
          .GetPosition(surface_->VoxelGridOriginOffset(), VoxelCoordinateSystem::CellPoint::FrontBottom);
  // With an offset of zero this point is half a cell ahead of the root and half a cell below it,
  // so the first cell covers 0 to 1 along the road and -1 to 0 in height.
  place_ = {firstCell, root.Forward()};
  const auto& next = segment->NextSegments();
  // The wrapper for the next segment is itself a preview and builds none of its own, which ends
  // the chain after one. At a fork, or at the end of the track, there is no next one.
  next_ =
      !isPreview_ && next.size() == 1 ? std::make_unique<TrackSegmentVoxelGridWrapper>(next[0].Get(), true) : nullptr;
}

// `next_` is tested first because the last condition uses it. With a depth of 10, Z = 10 is the
// first row that can belong to the next segment.
bool TrackSegmentVoxelGridWrapper::IsInNext(Coordinates cell) const {
  return next_ && cell.Z >= Size().Depth && IsInRange(cell, true, false, false) && next_->IsInRange(InNext(cell));
}

bool TrackSegmentVoxelGridWrapper::CanSearchForSurfaceAt(Coordinates cell) const {
  return IsInRange(cell) || IsInNext(cell);
}

CellSurfaceData TrackSegmentVoxelGridWrapper::GetData(Coordinates cell) const {
  return IsInNext(cell) ? next_->GetData(InNext(cell)) : DataAt(surface_->VoxelGrid(), cell);
}

Collider* TrackSegmentVoxelGridWrapper::GetAdditionalData(Coordinates cell) const {
  if (IsInNext(cell)) return next_->GetAdditionalData(InNext(cell));
  const PartInstance* const part = surface_->GetPart(cell);
  return part && part->LookInstance ? part->LookInstance->FindInChildren<Collider>() : nullptr;
}

std::optional<ISurfaceDataVoxelGrid::Surface> TrackSegmentVoxelGridWrapper::TryFindSurfaceFirstBelowThenAbove(
    Vec3 position) const {
  const Coordinates start = GetCoordinates(position);
  // Has to come before the search, since DoBoundsCheck throws for a grid without cells when it
  // clamps.
  if (Size().Volume() == 0) return {};
  // Passes on the world position rather than the cell, because the next wrapper counts cells from
  // its own origin.
  if (next_ && start.Z >= Size().Depth) return next_->TryFindSurfaceFirstBelowThenAbove(position);
  const auto search = IsPointInsideVoxelShape(position) ? &SearchForHigherSurface : &SearchForLowerSurface;
  return SurfaceOf(search(*this, start, true), position);
}

// The first cell from the start on, in that direction, where `isIt` is true.
template <class IsIt>
static std::optional<Coordinates> FirstCell(const ISurfaceDataVoxelGrid& grid, Coordinates start, bool clampToGrid,
                                            Coordinates direction, IsIt isIt) {
  // The start itself is tested first. `direction` must not be zero, or a cell that fails the test
  // would be tested forever.
  auto cell = VoxelGridHelper::DoBoundsCheck(grid, start, clampToGrid);
  while (cell && !isIt(*cell)) {
    *cell = *cell + direction;
    if (!grid.IsInRange(*cell)) return {};
  }
  return cell;
}

// IsWalkable skips buried blocks: with rows 0 and 1 full and 2 air, a start in 0 returns 1, whose
// fill of 1 puts the surface on its top.
std::optional<Coordinates> TrackSegmentVoxelGridWrapper::SearchForHigherSurface(const ISurfaceDataVoxelGrid& grid,
                                                                                Coordinates start, bool clampToGrid) {
  return FirstCell(grid, start, clampToGrid, Coordinates::Up, [&](Coordinates cell) { return grid.IsWalkable(cell); });
}

// The start counts too, so a point above a ramp but within the same cell finds that ramp.
std::optional<Coordinates> TrackSegmentVoxelGridWrapper::SearchForLowerSurface(const ISurfaceDataVoxelGrid& grid,
                                                                               Coordinates start, bool clampToGrid) {
  return FirstCell(grid, start, clampToGrid, Coordinates::Down,
                   [&](Coordinates cell) { return !grid.GetData(cell).IsEmpty(); });
}

// ---- copies ----

CellSurfaceData DebugVoxelGrid::GetData(Coordinates cell) const { return DataAt(data_, cell); }

}  // namespace Ostrel::Nembra::RunnerMode
