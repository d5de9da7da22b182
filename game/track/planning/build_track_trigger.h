#pragma once
#include "game/track/planning/track_system.h"

namespace Ostrel::Nembra::RunnerMode {

class BuildTrackTrigger final : public IBuildTrackTrigger {
 public:
  BuildTrackTrigger(const ITrackSystemGameStateProvider& gameStateProvider, std::shared_ptr<TrackLayout> layout,
                    int nodesAheadToEnsure, float metersAheadToEnsure, float metersAheadToPlan)
      : gameStateProvider_(gameStateProvider),
        layout_(std::move(layout)),
        numberOfNodesAheadToEnsure_(nodesAheadToEnsure),
        numberOfMetersAheadToEnsure_(metersAheadToEnsure),
        numberOfMetersAheadToPlan_(metersAheadToPlan) {}

  const std::vector<NodeToBuildFromInfo>& NodesToBuildFrom() const override { return nodesToBuildFrom_; }
  bool TrackShouldBeBuilt() override;
  void ResetState() override { nodesToBuildFrom_.clear(); }

  std::shared_ptr<TrackLayoutNode> FindLayoutNodePlayerIsOn() const;
  // A way out of a fork is planned that far, up to this node.
  bool HasEnoughDistanceFromNodeToJunction(const TrackLayoutNode& node) const;

 private:
  bool SinglePathIsTooShort() const;

  const ITrackSystemGameStateProvider& gameStateProvider_;
  std::shared_ptr<TrackLayout> layout_;
  int numberOfNodesAheadToEnsure_;
  float numberOfMetersAheadToEnsure_;  // behind a fork, on each way
  float numberOfMetersAheadToPlan_;  // before the runner, without a fork
  std::vector<NodeToBuildFromInfo> nodesToBuildFrom_;
};

}  // namespace Ostrel::Nembra::RunnerMode
