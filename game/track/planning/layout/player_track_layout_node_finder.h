#pragma once
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_game_state_provider.h"

namespace Ostrel::Nembra::RunnerMode {

// The planned node of a built segment; null if the plan no longer has it.
std::shared_ptr<TrackLayoutNode> FindNodeOf(const TrackLayout& layout, const Ref<TrackSegment>& segment);
// Metres from the runner to the end of the node; its whole length without a runner.
float RunnersDistanceToEndOf(const TrackLayoutNode& node);

class IPlayerTrackLayoutInfoProvider {
 public:
  virtual ~IPlayerTrackLayoutInfoProvider() = default;
  virtual std::shared_ptr<TrackLayoutNode> FindCurrentTrackLayoutNode() = 0;  // the node below the runner, or null

  Event<int> OnBranchChosen;  // passes the index of the way out of the fork, counted from the left
};

// Finds the runner's node in the plan. Searches only when the runner enters another segment.
class PlayerTrackLayoutNodeFinder final : public IPlayerTrackLayoutInfoProvider {
 public:
  PlayerTrackLayoutNodeFinder(const ITrackSystemGameStateProvider& gameStateProvider,
                              std::shared_ptr<TrackLayout> layout)
      : gameStateProvider_(gameStateProvider), layout_(std::move(layout)) {}
  std::shared_ptr<TrackLayoutNode> FindCurrentTrackLayoutNode() override;

 private:
  const ITrackSystemGameStateProvider& gameStateProvider_;
  std::shared_ptr<TrackLayout> layout_;
  Ref<TrackSegment> previousPlayerSegment_;
  std::shared_ptr<TrackLayoutNode> previousPlayerNode_;
};

}  // namespace Ostrel::Nembra::RunnerMode
