#pragma once
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/parts/part_template.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

// A piece of the road's ground.
class GroundPartTemplate : public PartTemplate {
 public:
  static void Describe(TypeBuilder<GroundPartTemplate>& type);
  PartVoxelGridData GetPartVoxelGridData() const override { return {VoxelGridPositionOffset_, VoxelGridDimensions_}; }
  bool ForceOccupiesVoxelGrid() const override { return ForceOccupyVoxelGrid_ && OccupiesVoxelGrid(); }

 protected:
  // Orders the look of a piece. VoxelTile looks are not copied, because the road's body draws them: a floor gets an
  // object with its colliders, and both floors and gutters the look that lies on the tile, floors only if it is open.
  void EnqueueLook(PartInstance& part, TrackLayoutNode& node, const Style::StyleSelection& selection,
                   LookInstantiationOrders& orders, TrackSegmentVoxelGridBuilder& voxels) const;

  // Sets the tiles of the piece's cells. Returns whether a decoration can lie on them.
  bool FillCells(const PartInstance& part, bool isMirrored, TrackSegmentVoxelGridBuilder& voxels) const;

  Coordinates VoxelGridPositionOffset_;  // cells from the position of the piece to its first cell
  GridDimensions VoxelGridDimensions_;  // cells across, up and along; all 0: the piece fills none
  bool ForceOccupyVoxelGrid_ = false;  // fills the cells even if the look is no VoxelTile
  std::vector<TrackVoxelBlueprint::PseudoVoxelData> PseudoVoxelsData_;  // for such cells: how each of them counts
};

// The strip beside the road, half a cell wide.
class GutterPartTemplate final : public GroundPartTemplate {
 public:
  enum class GutterVoxelSide { None, Left, Right };
  friend EnumNames<GutterVoxelSide> NamesOf(GutterVoxelSide);

  static void Describe(TypeBuilder<GutterPartTemplate>& type);
  bool IsBesideTheRoad() const override { return true; }
  AABBExtents GetGridSpaceAABBExtents(Vec3 partPosition) const override;

 private:
  void EnqueuePartLookInstantiationOrder(PartInstance& part, TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                         LookInstantiationOrders& orders,
                                         TrackSegmentVoxelGridBuilder& voxels) const override;

  // Side of the road; the cell reaches half a lane beyond the gutter there.
  GutterVoxelSide VoxelSide_ = GutterVoxelSide::None;
};

// Hangs over the road. Themes without a style for ceilings show none.
class CeilingPartTemplate final : public PartTemplate {
 public:
  static void Describe(TypeBuilder<CeilingPartTemplate>& type);

  // Its cells, as in GroundPartTemplate. The grid of the ground leaves them out.
  Coordinates VoxelGridPositionOffset;
  GridDimensions VoxelGridDimensions;
};

// Scenery beyond the gutters.
class OutOfBoundsPartTemplate final : public PartTemplate {
 public:
  bool IsBesideTheRoad() const override { return true; }
};

}  // namespace Ostrel::Nembra::RunnerMode
