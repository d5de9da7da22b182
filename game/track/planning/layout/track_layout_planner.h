#pragma once
#include "game/track/planning/layout/track_layout_node_builder.h"
#include "game/track/planning/track_system.h"

namespace Ostrel::Nembra::RunnerMode {

class IPlayerTrackLayoutInfoProvider;

// Extends the plan ahead of the runner with the orchestrator's choices and removes the nodes behind him.
class TrackLayoutPlanner {
 public:
  TrackLayoutPlanner(const TrackLayoutPlannerConfiguration& configuration, std::shared_ptr<TrackLayout> layout,
                     IPlayerTrackLayoutInfoProvider& playerInfo, TrackOrchestrator& orchestrator,
                     ITrackSegmentBlueprintLocator& locator);

  // Returns the new nodes in planning order; the list is valid until the next call. Throws ConstraintsNotMetException
  // if none could be added.
  const TrackLayout::Nodes& Plan(const std::vector<IBuildTrackTrigger::NodeToBuildFromInfo>& nodesToBuildFrom);

  // Repeats a node behind itself, so that the road does not end while a theme loads. Returns null unless it is the
  // runner's node or directly behind it.
  std::shared_ptr<TrackLayoutNode> CloneAndInsertInLayout(const std::shared_ptr<TrackLayoutNode>& node);
  // Inserts a stretch between a node and the next one at that way out if their numbers of lanes differ, else returns
  // null.
  std::shared_ptr<TrackLayoutNode> CreateAndInsertMultiLaneAdapterInLayout(TrackLayoutNode& startingNode,
                                                                           int branchIndex);

  // Removes the nodes behind the runner and the ways that he didn't take.
  void CleanUpLayout(const std::shared_ptr<TrackLayoutNode>& playerNode);
  void CleanUpLayoutNodesThemes();  // removes all nodes at the end of the run

 private:
  void StartLayout();
  void ExpandLayout(const std::shared_ptr<TrackLayoutNode>& from, int branchIndex);
  // Adds the nodes that follow `from` at that way out, and the connections between them.
  void Orchestrate(const std::shared_ptr<TrackLayoutNode>& from, int branchIndex,
                   std::vector<TrackLayoutNodeConnection>& links);

  void Insert(TrackLayoutNode& before, const std::shared_ptr<TrackLayoutNode>& node, int index);

  std::shared_ptr<TrackLayout> layout_;
  TrackLayoutNodeBuilder nodeBuilder_;
  IPlayerTrackLayoutInfoProvider& playerInfo_;
  TrackOrchestrator& orchestrator_;
  TrackLayout::Nodes nodesAddedThisPlanningRun_;
};

}  // namespace Ostrel::Nembra::RunnerMode
