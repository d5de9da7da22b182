/*
 * Decides whether more road is needed and from which leaves to build it. TrackShouldBeBuilt
 * refills the list behind NodesToBuildFrom, so call it before reading that list. A single leaf is
 * measured ahead from the runner, several leaves are each measured back to their fork.
 */
#include "game/track/planning/build_track_trigger.h"

#include "game/track/planning/layout/player_track_layout_node_finder.h"

namespace Ostrel::Nembra::RunnerMode {

bool BuildTrackTrigger::TrackShouldBeBuilt() {
  nodesToBuildFrom_.clear();
  // True with an empty list: there is no node to build from yet.
  if (layout_->IsEmpty()) return true;
  const TrackLayout::Nodes& leaves = layout_->CurrentLeaves();
  if (leaves.size() == 1) {
    nodesToBuildFrom_.push_back({leaves[0], 0});  // also if more road is forced
    return SinglePathIsTooShort();
  }
  for (int i = 0; i < static_cast<int>(leaves.size()); ++i) {
    if (!HasEnoughDistanceFromNodeToJunction(*leaves[i])) nodesToBuildFrom_.push_back({leaves[i], i});
  }
  return !nodesToBuildFrom_.empty();
}

bool BuildTrackTrigger::SinglePathIsTooShort() const {
  if (layout_->NumberOfNodes() < numberOfNodesAheadToEnsure_) return true;
  if (layout_->CurrentLeaves()[0]->IsATrackBranch()) return true;

  auto node = FindLayoutNodePlayerIsOn();
  if (!node) return false;
  float distance = RunnersDistanceToEndOf(*node);
  // Both limits must be met. With 3 nodes and 100 m required, 120 m that end at the second node
  // ahead are still too short.
  for (int nodesAhead = 0;; ++nodesAhead) {
    if (nodesAhead >= numberOfNodesAheadToEnsure_ && distance >= numberOfMetersAheadToPlan_) return false;
    if (node->IsLeafNode()) return true;
    node = node->Next()[0];
    distance += node->SegmentLength();
  }
}

// With 50 m to ensure and segments of 30 m, a leaf right behind the fork fails at 30 m; one more
// segment makes 60 m and passes.
bool BuildTrackTrigger::HasEnoughDistanceFromNodeToJunction(const TrackLayoutNode& node) const {
  float distance = node.SegmentLength();
  for (auto parent = node.Parent(); distance <= numberOfMetersAheadToEnsure_; parent = parent->Parent()) {
    if (!parent) return true;
    if (parent->IsATrackBranch()) return false;
    distance += parent->SegmentLength();
  }
  return true;
}

std::shared_ptr<TrackLayoutNode> BuildTrackTrigger::FindLayoutNodePlayerIsOn() const {
  const Ref<TrackSegment> segment = gameStateProvider_.GetLastTrackSegmentPlayerWasOn();
  return segment ? FindNodeOf(*layout_, segment) : layout_->Root();
}

}  // namespace Ostrel::Nembra::RunnerMode
