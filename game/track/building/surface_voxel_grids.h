#pragma once
#include <memory>

#include "engine/physics/queries.h"
#include "game/track/building/planned_surface.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackSegment;

// The surface around the runner as physics has it: two cells behind him and ahead, the lanes beside him, two rows below
// and above.
class ColliderShapeDrivenSurfaceVoxelGrid final : public ISurfaceDataVoxelGrid {
 public:
  // Reads the colliders again whenever the runner has entered another cell. Cells count from the start of his lane.
  void Update(Vec3 position, Vec3 trackForward, Vec3 startOfLanePoint, LayerMask colliderMask);

  const VoxelCoordinateSystem& CoordinateSystem() const override { return place_; }
  GridDimensions Size() const override { return cells_.Dimensions(); }
  CellSurfaceData GetData(Coordinates cell) const override { return CellAt(cell).Data; }
  Collider* GetAdditionalData(Coordinates cell) const override { return CellAt(cell).Source.Get(); }
  std::optional<Surface> TryFindSurfaceFirstBelowThenAbove(Vec3 position) const override;

 private:
  struct Cell {
    CellSurfaceData Data;
    Ref<Collider> Source;  // null for air
  };
  Cell CellAt(Coordinates cell) const;  // air outside of the grid
  void RecenterGrid(Vec3 pawnPosition, Vec3 trackForward, Vec3 startOfLanePoint);
  Cell ReadCell(Coordinates cell, Vec3 trackForward, std::span<const ColliderRef> colliders) const;

  Grid3D<Cell> cells_{{3, 5, 5}};
  VoxelCoordinateSystem place_;
  std::optional<Vec3> runner_;  // his position when the colliders were read
};

// The planned surface of a stretch that stands, and of the next one unless the road forks. A preview is that of one
// stretch alone.
class TrackSegmentVoxelGridWrapper final : public ISurfaceDataVoxelGrid {
 public:
  explicit TrackSegmentVoxelGridWrapper(const TrackSegment* segment, bool isPreview = false);
  void Update(const TrackSegment* segment);  // null changes nothing

  const VoxelCoordinateSystem& CoordinateSystem() const override { return place_; }
  GridDimensions Size() const override { return surface_->VoxelGrid().Dimensions(); }  // without the next stretch
  CellSurfaceData GetData(Coordinates cell) const override;
  Collider* GetAdditionalData(Coordinates cell) const override;
  bool CanSearchForSurfaceAt(Coordinates cell) const;  // whether one of both stretches has the cell
  std::optional<Surface> TryFindSurfaceFirstBelowThenAbove(Vec3 position) const override;

  // The next cell above or below in which a runner can stand. Without clamping, a start beside the grid is an error.
  static std::optional<Coordinates> SearchForHigherSurface(const ISurfaceDataVoxelGrid& grid, Coordinates start,
                                                           bool clampToGrid);
  static std::optional<Coordinates> SearchForLowerSurface(const ISurfaceDataVoxelGrid& grid, Coordinates start,
                                                          bool clampToGrid);

 private:
  Coordinates InNext(Coordinates cell) const { return next_->GetCoordinates(GetPositionOf(cell)); }
  bool IsInNext(Coordinates cell) const;  // whether the next stretch has the cell

  std::shared_ptr<const PlannedSurface> surface_ = std::make_shared<PlannedSurface>();  // the stretch shares it
  VoxelCoordinateSystem place_;
  std::unique_ptr<TrackSegmentVoxelGridWrapper> next_;
  bool isPreview_;
};

// A copy of a surface, for developers' tools.
class DebugVoxelGrid final : public ISurfaceDataVoxelGrid {
 public:
  DebugVoxelGrid(Grid3D<CellSurfaceData> data, Vec3 origin, Vec3 forward)
      : data_(std::move(data)), place_(origin, forward) {}

  const Grid3D<CellSurfaceData>& Data() const { return data_; }
  const VoxelCoordinateSystem& CoordinateSystem() const override { return place_; }
  GridDimensions Size() const override { return data_.Dimensions(); }
  CellSurfaceData GetData(Coordinates cell) const override;
  std::optional<Surface> TryFindSurfaceFirstBelowThenAbove(Vec3) const override {
    throw NotImplemented("A copy of a surface cannot be searched.");
  }

 private:
  Grid3D<CellSurfaceData> data_;
  VoxelCoordinateSystem place_;
};

}  // namespace Ostrel::Nembra::RunnerMode
