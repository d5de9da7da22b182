#pragma once
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_game_state_provider.h"

namespace Ostrel::Nembra::RunnerMode {

// Which node of the plan became that segment; null when none did.
std::shared_ptr<TrackLayoutNode> FindNodeOf(const TrackLayout& layout, const Ref<TrackSegment>& segment);
// Metres of the node that are still before the runner; all of it while there is no runner.
float RunnersDistanceToEndOf(const TrackLayoutNode& node);

class IPlayerTrackLayoutInfoProvider {
 public:
  virtual ~IPlayerTrackLayoutInfoProvider() = default;
  virtual std::shared_ptr<TrackLayoutNode> FindCurrentTrackLayoutNode() = 0;  // under the runner, or null

  Event<int> OnBranchChosen;  // with the way out of the fork, counted from the left
};

// Follows the runner on the plan. Searches it only when the runner enters another segment.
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
