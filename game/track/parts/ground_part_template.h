#pragma once
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/parts/part_template.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

// A piece that the ground of the road is made of.
class GroundPartTemplate : public PartTemplate {
 public:
  static void Describe(TypeBuilder<GroundPartTemplate>& type);
  PartVoxelGridData GetPartVoxelGridData() const override { return {VoxelGridPositionOffset_, VoxelGridDimensions_}; }
  bool ForceOccupiesVoxelGrid() const override { return ForceOccupyVoxelGrid_ && OccupiesVoxelGrid(); }

 protected:
  // A look that is a tile of the road's body is never copied: its piece gets an object of its own, with the colliders,
  // and what lies on the tile is what one sees.
  void EnqueueLook(PartInstance& part, TrackLayoutNode& node, const Style::StyleSelection& selection,
                   LookInstantiationOrders& orders, TrackSegmentVoxelGridBuilder& voxels) const;

  // Says what they are. True when something stands on all of them.
  bool FillCells(const PartInstance& part, bool isMirrored, TrackSegmentVoxelGridBuilder& voxels) const;

  Coordinates VoxelGridPositionOffset_;  // cells from where the piece stands to its first one
  GridDimensions VoxelGridDimensions_;  // cells across, up and along; none: it only lies on the ground
  bool ForceOccupyVoxelGrid_ = false;  // its cells are filled although its look is no tile
  std::vector<TrackVoxelBlueprint::PseudoVoxelData> PseudoVoxelsData_;  // what each of them then counts as
};

// The strip beside the road: half a cell wide.
class GutterPartTemplate final : public GroundPartTemplate {
 public:
  enum class GutterVoxelSide { None, Left, Right };
  friend EnumNames<GutterVoxelSide> NamesOf(GutterVoxelSide);

  static void Describe(TypeBuilder<GutterPartTemplate>& type);
  bool IsBesideTheRoad() const override { return true; }
  AABBExtents GetGridSpaceAABBExtents(Vec3 partPosition) const override;
  void EnqueueLookInstanceOrdering(PartInstance& part, TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                   LookInstantiationOrders& orders,
                                   TrackSegmentVoxelGridBuilder& voxels) const override;

 private:
  GutterVoxelSide VoxelSide_ = GutterVoxelSide::None;  // of the road; its cell reaches half a lane beyond it there
};

// Hangs over the road. Themes without ceilings leave it out.
class CeilingPartTemplate final : public PartTemplate {};

// Scenery beyond the gutters.
class OutOfBoundsPartTemplate final : public PartTemplate {
 public:
  bool IsBesideTheRoad() const override { return true; }
};

}  // namespace Ostrel::Nembra::RunnerMode
