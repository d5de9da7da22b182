#pragma once
#include <deque>
#include <optional>

#include "framework/random/random_number_generator.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/planning/layout/track_layout_breadth_traverser.h"
#include "game/track/planning/layout/track_segment_blueprint_connector.h"
#include "game/track/themes/look_instantiation_order.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackLanes2;
class TrackSystemConfiguration;

// Turns planned stretches into segments that one can run on: one step of one stretch at each call. Their looks are only
// ordered.
class TrackBuilder {
 public:
  struct Result {
    Ref<TrackSegment> Segment;
    LookInstantiationOrders Orders;
  };

  TrackBuilder(TrackLanes2& lanes, const ITrackSystemGameStateProvider& gameStateProvider, Vec3 startingPosition,
               IRandomNumberGenerator& random, const TrackSystemConfiguration& configuration);

  std::optional<Result> Update(bool finishStretch);  // a result with the last step of a stretch
  bool IsBuildingSegment() const { return !queue_.empty(); }
  bool HasBuiltEnoughPlannedTrack() const { return !traverser_.CanBuildMore(); }
  void UpdateTrackRootNode(std::shared_ptr<TrackLayoutNode> root);
  void CleanUpBuilder();

 private:
  using Node = std::shared_ptr<TrackLayoutNode>;
  void QueueWhatIsPlanned();
  // The steps, in this order. None of them takes long.
  void Place(TrackLayoutNode& node);
  void OrderLooks(TrackLayoutNode& node);
  void Furnish(TrackLayoutNode& node);  // gifts, coins, guards, and the lanes: now one can run there
  void OrderLaneDividers(TrackLayoutNode& node);

  TrackLanes2& lanes_;
  IRandomNumberGenerator& random_;
  TrackSegmentBlueprintConnector connector_;
  TrackBuilderLayoutBreadthTraverser traverser_;
  TrackSegmentVoxelGridBuilder voxels_;
  std::deque<Node> queue_;  // the first one is being built
  std::size_t step_ = 0;  // that comes next for it
  LookInstantiationOrders orders_;  // of that one
  bool hasBuiltRoot_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
