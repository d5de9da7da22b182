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
  // Whether the way out of a fork is planned far enough, up to `node`, its last node.
  bool HasEnoughDistanceFromNodeToJunction(const TrackLayoutNode& node) const;

 private:
  bool SinglePathIsTooShort() const;

  const ITrackSystemGameStateProvider& gameStateProvider_;
  std::shared_ptr<TrackLayout> layout_;
  int numberOfNodesAheadToEnsure_;
  float numberOfMetersAheadToEnsure_;  // metres, on each way behind a fork
  float numberOfMetersAheadToPlan_;  // metres ahead of the runner, on a road without a fork
  std::vector<NodeToBuildFromInfo> nodesToBuildFrom_;
};

}  // namespace Ostrel::Nembra::RunnerMode
