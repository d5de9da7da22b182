#pragma once
#include <string>
#include <vector>

#include "game/track/building/track_voxel_blueprint.h"
#include "game/track/themes/look_orders.h"

// Orders for the looks of the planned ground. Cells consist of sides or of baked models, and may have corner pieces.
namespace Ostrel::Nembra::RunnerMode {

// A look to make, as plain data.
struct LookInstantiationOrder {
  Ref<SceneObject> Template;
  LookPose Pose;
  Ref<TrackSegment> ParentTrackSegment;
};

// Makes one corner piece of a cell.
class SubvoxelInstantiationOrder final : public BakedVoxelLookInstantiationOrder {
 public:
  SubvoxelInstantiationOrder(Ref<SceneObject> tile, TrackSegment& segment, LookPose pose, IPartInstance* part,
                             Coordinates cell)
      : BakedVoxelLookInstantiationOrder(tile, segment, pose, part), cell_(cell) {}

 private:
  SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) override;
  Coordinates cell_;
};

// Orders all corner pieces of a cell.
struct ExpoVoxelCreationOrder {
  // The pieces turn with `overrideParent`, or else with the segment.
  void CreateVoxel(LookInstantiationOrders& orders, const SceneObject* overrideParent = nullptr) const;

  Ref<TrackSegment> Segment;
  Coordinates VoxelCoordinates;
  TrackVoxelBlueprint VoxelBlueprint;
  bool LastOrderForSegment = false;  // the dividers between the lanes follow it
};

struct ExpoSubvoxelInstantiationOrderPlanner {
  // Orders the visible looks of the planned ground and fills segment.VoxelGrid. Returns whether no cell has corner
  // pieces.
  static bool PlanInstantiationOrdersFor(const TrackLayoutNode& node, TrackSegment& segment,
                                         LookInstantiationOrders& orders, std::vector<ExpoVoxelCreationOrder>& voxels);
  static void PlanInstantiationOrdersFor(const TrackLayoutNode& node, Coordinates cell,
                                         const TrackVoxelBlueprint& blueprint, TrackSegment& segment,
                                         LookInstantiationOrders& orders, std::vector<ExpoVoxelCreationOrder>& voxels);
  // The 3³ cells around a cell of a grid with one more cell on each side.
  static std::string LogGrid(const Grid3D<bool>& gridWithBorder, Coordinates cell);
};

}  // namespace Ostrel::Nembra::RunnerMode
