/*
 * Works through a queue of planned stretches with a step counter: a stretch is placed, its looks
 * are ordered, it is furnished, and what the steps gather in orders_ and fusedPoints_ leaves in
 * the Result of the last one. An empty queue is refilled from the traverser, which moves ahead
 * once its current nodes have segments. The steps depend on their order: Place makes the segment
 * that both later steps use and sets up voxels_ for OrderLooks.
 */
#include "game/track/building/track_builder.h"

#include <set>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/objects/service_locator.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/building/voxel_grid_log.h"
#include "game/track/building/voxel_orders.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/lanes/serialized_track_lanes_2.h"
#include "game/track/lanes/track_lanes_2.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

TrackBuilder::TrackBuilder(TrackLanes2& lanes, const ITrackSystemGameStateProvider& gameStateProvider,
                           Vec3 startingPosition, IRandomNumberGenerator& random,
                           const TrackSystemConfiguration& configuration)
    : lanes_(lanes),
      random_(random),
      connector_(startingPosition),
      traverser_(gameStateProvider, configuration.MinimumNumberOfSegmentAheadToEnsure,
                 configuration.MinimumDistanceAheadToEnsure) {}

void TrackBuilder::UpdateTrackRootNode(Node root) {
  // Once a first stretch is finished, another root is ignored.
  if (!hasBuiltRoot_) traverser_.Reset(std::move(root));
}

void TrackBuilder::CleanUpBuilder() {
  queue_.clear();
  orders_.clear();
  voxels_.CleanUpReferences();
  traverser_.Reset(nullptr);
}

std::optional<TrackBuilder::Result> TrackBuilder::Update(bool finishStretch) {
  static constexpr void (TrackBuilder::*Steps[])(TrackLayoutNode&) = {&TrackBuilder::Place, &TrackBuilder::OrderLooks,
                                                                      &TrackBuilder::Furnish};
  // Refilling takes a call of its own, even with finishStretch. Without it, a single stretch that
  // is ready to build needs four calls: one to queue it and three for the steps, the last of which
  // returns the result.
  if (queue_.empty()) {
    QueuePlannedStretches();
    return {};
  }
  const Node node = queue_.front();
  do {
    // If the runner took another way meanwhile, this stretch has no root any more; what was built goes with the road
    // behind.
    if (!node->SegmentBlueprint || !node->SegmentBlueprint->BlueprintRoot()) {
      step_ = std::size(Steps);
    } else {
      (this->*Steps[step_++])(*node);
    }
  } while (finishStretch && step_ < std::size(Steps));
  if (step_ < std::size(Steps)) return {};

  hasBuiltRoot_ = true;
  step_ = 0;
  queue_.pop_front();
  // Both lists are emptied before the check below, so that a stretch given up halfway leaves no
  // orders or points to the next one.
  Result result{node->Segment, std::exchange(orders_, {}), std::exchange(fusedPoints_, {})};
  if (!node->Segment) return {};
  return result;
}

void TrackBuilder::QueuePlannedStretches() {
  traverser_.CleanUpCursors();
  const auto isBuilt = [](const Node& node) { return static_cast<bool>(node->Segment); };
  // The traverser moves on in whole rounds. If one branch of a fork has its segment and the other
  // has not, it stays, and the loop below queues the missing branch alone.
  if (std::ranges::all_of(traverser_.CurrentNodes(), isBuilt)) traverser_.Advance();
  const auto isDressed = [](const Node& node) { return node->SegmentBlueprint && node->SegmentBlueprint->Theme(); };
  // One node without a theme holds back its neighbours too; the next call with an empty queue
  // tries again.
  if (!std::ranges::all_of(traverser_.CurrentNodes(), isDressed)) return;
  for (const Node& node : traverser_.CurrentNodes()) {
    if (node->Segment) continue;
    // These checks log and go on: a stretch without a root is queued nevertheless, and Update
    // closes it without running a step.
    if (!node->SegmentBlueprint->BlueprintRoot()) {
      LogError("[TrackBuilder] Precondition failed: node.SegmentBlueprint.BlueprintRoot == null");
    }
    if (node->Id < 0) LogError("[TrackBuilder] Precondition failed: StartBuildingSegment node.Id < 0");
    queue_.push_back(node);
  }
}

void TrackBuilder::Place(TrackLayoutNode& node) {
  connector_.ConnectNodeToParent(node);
  TrackBlueprintInstance& blueprint = *node.SegmentBlueprint;
  blueprint.SetPositionAndRotation(node.Position, node.Rotation);
  voxels_.SetUpFor(node);

  TrackSegment& segment = *blueprint.GetOrCreateTrackSegment();
  segment.Blueprint = node.SegmentBlueprint;
  segment.SerializedTrackLanes2 = std::make_shared<SerializedTrackLanes2>();
  const TrackLanes& lanes = blueprint.Template->TrackLanes();
  segment.SerializedTrackLanes2->ConvertTrackLanesToSerializedTrackLanes2(lanes);
  if (const Ref<engine::Theme>& colours = blueprint.Theme()->Colours()) {
    segment.Owner().Add<ThemeZone>([&](ThemeZone& zone) { zone.Theme = colours; });
  }
  node.Segment = &segment;

  node.EndingNodePosition = lanes.EndingNodePosition;
  node.EndingNodeForward = lanes.EndingNodeForward;
  // A zero vector means that the lanes carry no stored end; if either is zero, both go to the
  // calculation.
  if (node.EndingNodePosition == Vec3(0) || node.EndingNodeForward == Vec3(0)) {
    lanes.CalculateEndingNodePositionAndForward(node.EndingNodePosition, node.EndingNodeForward);
  }
  const Node parent = node.Parent();
  if (parent && parent->Segment) parent->Segment->AttachChild(segment);
}

void TrackBuilder::OrderLooks(TrackLayoutNode& node) {
  // The blueprint goes first because it hands its content to voxels_, which is then filled
  // downwards and planned as a whole. Looks, voxels and dividers share orders_, so one queue
  // carries them to the Result.
  node.SegmentBlueprint->EnqueueLookInstanceOrdering(node, random_, orders_, voxels_);
  voxels_.FillToBottom();
  voxels_.PlanVoxels();
  std::vector<ExpoVoxelCreationOrder> voxels;
  ExpoSubvoxelInstantiationOrderPlanner::PlanInstantiationOrdersFor(node, *node.Segment, orders_, voxels);
  for (const ExpoVoxelCreationOrder& voxel : voxels) voxel.CreateVoxel(orders_);
  OrderLaneDividers(node);
  node.VoxelBlueprintGrid = nullptr;
  if constexpr (LogsVoxelGrids) {
    DebugLogBlueprintInstanceGridToFileHelper log;
    log.LogToFile(node.SegmentBlueprint, DebugReportAllCells(*node.Segment));
    log.FlushToFile();
  }
}

void TrackBuilder::OrderLaneDividers(TrackLayoutNode& node) {
  const Grid3D<Voxel>& ground = *node.Segment->VoxelGrid;
  std::set<const PartInstance*> asked, placed;
  for (const auto& [cell, voxel] : ground) {
    const PartInstance* const part = voxel.GridElement.get();
    // A covered cell is passed over without marking its part as asked. If a part has three cells
    // and only the first is covered, it is asked at the second and skipped at the third.
    if (!part || ground.Find(cell + Coordinates::Up) || !part->DoesPlaceDividers(node)) continue;
    if (!asked.insert(part).second) continue;
    part->EnqueueLaneDividerInstanceOrdering(node, cell, ground, placed, random_, orders_);
  }
}

void TrackBuilder::Furnish(TrackLayoutNode& node) {
  TrackBlueprintInstance& blueprint = *node.SegmentBlueprint;
  auto* const gifts = ServiceLocator::Find<PowerPickupSpawner>();
  if (gifts) blueprint.InstantiatePickups(node.Segment->Owner(), *gifts);
  blueprint.ActivateExtensionsOnCreation();
  blueprint.CreateCoinString();
  // Needs the lanes that Place converted. The points where they were joined leave with the Result
  // of this same call.
  fusedPoints_ = lanes_.FuseInLaneCopies(*node.Segment, *node.Segment->SerializedTrackLanes2, node.Segment->Owner());
}

}  // namespace Ostrel::Nembra::RunnerMode
