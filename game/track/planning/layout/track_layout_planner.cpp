/*
 * Grows the tree of planned nodes and keeps the distance of each from the start. The orchestrator
 * supplies the nodes and gets the node builder from here, Orchestrate chains them and sets their
 * distances, and the layout receives the links once a batch is complete. A node inserted later
 * between two others pushes everything behind it further away. Cleaning up happens either behind
 * the runner or, at the end, for the whole plan.
 */
#include "game/track/planning/layout/track_layout_planner.h"

#include "framework/pools/collection_pools.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/planning/layout/player_track_layout_node_finder.h"
#include "game/track/planning/track_orchestrator.h"

namespace Ostrel::Nembra::RunnerMode {

using NodePointer = std::shared_ptr<TrackLayoutNode>;

TrackLayoutPlanner::TrackLayoutPlanner(const TrackLayoutPlannerConfiguration& configuration,
                                       std::shared_ptr<TrackLayout> layout, IPlayerTrackLayoutInfoProvider& playerInfo,
                                       TrackOrchestrator& orchestrator, ITrackSegmentBlueprintLocator& locator)
    : layout_(std::move(layout)),
      nodeBuilder_(configuration, locator),
      playerInfo_(playerInfo),
      orchestrator_(orchestrator) {
  // The orchestrator receives the address of a member, so this planner must stay alive and in
  // place as long as the orchestrator makes nodes.
  orchestrator.NodeBuilder = &nodeBuilder_;
  orchestrator.SetPlayerTrackLayoutInfoProvider(playerInfo);
}

const TrackLayout::Nodes& TrackLayoutPlanner::Plan(
    const std::vector<IBuildTrackTrigger::NodeToBuildFromInfo>& nodesToBuildFrom) {
  nodesAddedThisPlanningRun_.clear();
  // An empty plan ignores the given nodes, so the first call may pass a null node, as the
  // calculation of the level length does.
  if (layout_->IsEmpty()) {
    StartLayout();
  } else {
    for (const auto& [node, branchIndex] : nodesToBuildFrom) ExpandLayout(node, branchIndex);
    // The ways out of a new fork are planned in the same call.
    if (nodesAddedThisPlanningRun_.size() == 1 && nodesAddedThisPlanningRun_[0]->IsATrackBranch()) {
      // The pointer is copied because Orchestrate appends to the same list, and a reference into
      // it would dangle when the list grows. The 0 matters only if a single way is to be built,
      // since ExpandLayout numbers several ways itself.
      ExpandLayout(NodePointer(nodesAddedThisPlanningRun_[0]), 0);
    }
  }
  if (!nodesAddedThisPlanningRun_.empty()) return nodesAddedThisPlanningRun_;
  throw ConstraintsNotMetException(
      "Planning system was unable to add new nodes to layout. System may not be configured properly.");
}

void TrackLayoutPlanner::StartLayout() {
  const auto links = ListPool<TrackLayoutNodeConnection>::Get();
  Orchestrate(nullptr, 0, *links);
  // The root goes in first, as the links start from it. Three nodes give two links, first to
  // second and second to third.
  layout_->StartLayout(nodesAddedThisPlanningRun_[0]);
  layout_->ExpandLayout(*links);
}

void TrackLayoutPlanner::ExpandLayout(const NodePointer& from, int branchIndex) {
  const int count = from->GetNumberOfNextNodesToBuild();
  const auto links = ListPool<TrackLayoutNodeConnection>::Get();
  // A single way uses the caller's index. A fork with 3 ways to build gets 0, 1 and 2 instead, and
  // `branchIndex` is ignored. The links of all ways reach the layout together after the loop.
  for (int i = 0; i < count; ++i) Orchestrate(from, count == 1 ? branchIndex : i, *links);
  layout_->ExpandLayout(*links);
}

void TrackLayoutPlanner::Orchestrate(const NodePointer& from, int branchIndex,
                                     std::vector<TrackLayoutNodeConnection>& links) {
  const auto nodes = ListPool<NodePointer>::Get();
  // If `from` starts at 120 m and is 30 m long, the first new node starts at 150 m; if that one is
  // 20 m long, the second starts at 170 m.
  float distance = from ? from->DistanceFromStart + from->SegmentLength() : 0;
  orchestrator_.OrchestrateTrack(distance, branchIndex, *nodes, from);
  NodePointer before = from;
  for (const NodePointer& node : *nodes) {
    node->DistanceFromStart = distance;
    distance += node->SegmentLength();
    if (before) links.push_back({before, node});
    before = node;
    nodesAddedThisPlanningRun_.push_back(node);
  }
}

NodePointer TrackLayoutPlanner::CloneAndInsertInLayout(const NodePointer& node) {
  const NodePointer runnersNode = playerInfo_.FindCurrentTrackLayoutNode();
  if (!runnersNode || (node != runnersNode && runnersNode->GetNextNodeIndex(*node) < 0)) return nullptr;
  const NodePointer clone = nodeBuilder_.CloneNode(*node);
  Insert(*node, clone, 0);
  return clone;
}

NodePointer TrackLayoutPlanner::CreateAndInsertMultiLaneAdapterInLayout(TrackLayoutNode& startingNode,
                                                                        int branchIndex) {
  // The way out must already have a follower, since the follower's lane count decides whether an
  // adapter is needed.
  const NodePointer adapter =
      nodeBuilder_.CreateLaneCountAdapter(startingNode, branchIndex, *startingNode.Next()[branchIndex]);
  if (adapter) Insert(startingNode, adapter, branchIndex);
  return adapter;
}

static void MoveAway(TrackLayoutNode& node, float metres) {
  // Follows each way out, so everything behind the node moves too. This relies on the plan being a
  // tree: a node that two ways lead to would be moved twice.
  node.DistanceFromStart += metres;
  for (const NodePointer& next : node.Next()) MoveAway(*next, metres);
}

void TrackLayoutPlanner::Insert(TrackLayoutNode& before, const NodePointer& node, int index) {
  // The layout has to link the node first, because the former follower is then its Next()[0]. If
  // `before` starts at 100 m and is 40 m long, the node starts at 140 m; being 25 m long, it moves
  // the follower from 140 m to 165 m.
  layout_->InsertNodeIntoLayout(before, node, index);
  node->DistanceFromStart = before.DistanceFromStart + before.SegmentLength();
  MoveAway(*node->Next()[0], node->SegmentLength());
}

void TrackLayoutPlanner::CleanUpLayout(const NodePointer& playerNode) {
  // Set on every call, even when the runner is still on the root and there is nothing to cull.
  playerNode->CanBeUsedForExpansion = true;
  if (playerNode != layout_->Root()) layout_->CullUpTo(playerNode);
}

void TrackLayoutPlanner::CleanUpLayoutNodesThemes() {
  // The nodes are collected first, so that disposing of them cannot disturb the walk, and the
  // shared pointers keep each one alive until its turn.
  const auto nodes = ListPool<NodePointer>::Get();
  layout_->TraverseBreadthFirst([&](TrackLayoutNode& node) {
    nodes->push_back(node.shared_from_this());
    return true;
  });
  for (const NodePointer& node : *nodes) {
    // Nodes that were planned but not built have no segment, as when only the length of a level is
    // calculated.
    if (node->Segment) {
      node->Segment->CleanUpReferences();
      node->Segment->CleanUpSegment();
    }
    node->Dispose();
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
