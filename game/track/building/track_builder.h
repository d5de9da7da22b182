#pragma once
#include <deque>
#include <optional>

#include "framework/random/random_number_generator.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/lanes/track_lanes_2.h"
#include "game/track/planning/layout/track_layout_breadth_traverser.h"
#include "game/track/planning/layout/track_segment_blueprint_connector.h"
#include "game/track/themes/look_instantiation_order.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackLanes2;
class TrackSystemConfiguration;

// Turns planned stretches into segments on which the runner can run, one step of one stretch each call. The segments'
// looks are only ordered; TrackObjectLifetimeManager makes them.
class TrackBuilder {
 public:
  struct Result {
    Ref<TrackSegment> Segment;
    LookInstantiationOrders Orders;
    std::vector<SurfaceSplinePoint2> FusedPoints;  // where its lanes were linked to the road's
  };

  TrackBuilder(TrackLanes2& lanes, const ITrackSystemGameStateProvider& gameStateProvider, Vec3 startingPosition,
               IRandomNumberGenerator& random, const TrackSystemConfiguration& configuration);

  // A result after the last step of a stretch; `finishStretch` takes all its steps at once.
  std::optional<Result> Update(bool finishStretch);
  bool IsBuildingSegment() const { return !queue_.empty(); }
  bool HasBuiltEnoughPlannedTrack() const { return !traverser_.CanBuildMore(); }
  void UpdateTrackRootNode(std::shared_ptr<TrackLayoutNode> root);
  void CleanUpBuilder();

 private:
  using Node = std::shared_ptr<TrackLayoutNode>;
  void QueuePlannedStretches();
  void OrderLaneDividers(TrackLayoutNode& node);
  // The steps of a stretch, in this order, each short enough for one frame.
  void Place(TrackLayoutNode& node);
  void OrderLooks(TrackLayoutNode& node);
  void Furnish(TrackLayoutNode& node);  // adds gifts, coins, guards and lanes; then the runner can run on the stretch

  TrackLanes2& lanes_;
  IRandomNumberGenerator& random_;
  TrackSegmentBlueprintConnector connector_;
  TrackBuilderLayoutBreadthTraverser traverser_;
  TrackSegmentVoxelGridBuilder voxels_;
  std::deque<Node> queue_;  // the first stretch is being built
  std::size_t step_ = 0;  // the next step of the first stretch
  // Of the first stretch:
  LookInstantiationOrders orders_;  // for its looks
  std::vector<SurfaceSplinePoint2> fusedPoints_;
  bool hasBuiltRoot_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
