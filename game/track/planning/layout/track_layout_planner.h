#pragma once
#include "game/track/planning/layout/track_layout_node_builder.h"
#include "game/track/planning/track_system.h"

namespace Ostrel::Nembra::RunnerMode {

class IPlayerTrackLayoutInfoProvider;

// Grows the plan of the road before the runner, as the orchestrator decides, and cuts it behind.
class TrackLayoutPlanner {
 public:
  TrackLayoutPlanner(const TrackLayoutPlannerConfiguration& configuration, std::shared_ptr<TrackLayout> layout,
                     IPlayerTrackLayoutInfoProvider& playerInfo, TrackOrchestrator& orchestrator,
                     ITrackSegmentBlueprintLocator& locator);

  // Gives the new nodes, in the order they were added, until the next call. Throws ConstraintsNotMetException when
  // there are none.
  const TrackLayout::Nodes& Plan(const std::vector<IBuildTrackTrigger::NodeToBuildFromInfo>& nodesToBuildFrom);

  // Repeats a stretch behind itself, so that the road does not end while a theme is loaded. Only the runner's own or
  // one right behind it; null for others.
  std::shared_ptr<TrackLayoutNode> CloneAndInsertInLayout(const std::shared_ptr<TrackLayoutNode>& node);
  // Between a node and its next one at that way out; null when their lanes are as many.
  std::shared_ptr<TrackLayoutNode> CreateAndInsertMultiLaneAdapterInLayout(TrackLayoutNode& startingNode,
                                                                           int branchIndex);

  void CleanUpLayout(const std::shared_ptr<TrackLayoutNode>& playerNode);  // behind the runner, and ways not taken
  void CleanUpLayoutNodesThemes();  // all of it, at the end of the run

 private:
  void StartLayout();
  void ExpandLayout(const std::shared_ptr<TrackLayoutNode>& from, int branchIndex);
  // Appends what follows `from` at that way out, and its links.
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
