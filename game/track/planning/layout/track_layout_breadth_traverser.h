#pragma once
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_game_state_provider.h"

namespace Ostrel::Nembra::RunnerMode {

// A position in the plan that moves from node to node.
class TrackLayoutCursor {
 public:
  explicit TrackLayoutCursor(std::shared_ptr<TrackLayoutNode> node) : CurrentNode(std::move(node)) {}

  bool CanAdvance() const { return CurrentNode->Next().size() == 1; }
  void Advance() { CurrentNode = CurrentNode->Next()[0]; }
  // Checks the node after the next one, whose theme must be loaded to build the next one.
  bool NextThemeIsLoaded() const;

  std::shared_ptr<TrackLayoutNode> CurrentNode;
};

// Walks along all ways of the plan at once, one node each step.
class TrackLayoutBreadthTraverser {
 public:
  virtual ~TrackLayoutBreadthTraverser() = default;

  void Reset(std::shared_ptr<TrackLayoutNode> startingNode);  // null: no cursor at all
  void Advance();
  // Nodes that the last step has reached, from the left.
  const TrackLayout::Nodes& CurrentNodes() const { return currentNodes_; }
  void CleanUpCursors();  // removes cursors whose segment was removed

 protected:
  virtual void AdvanceCursor(TrackLayoutCursor& cursor) {  // only called for nodes that are no forks
    if (cursor.CanAdvance()) cursor.Advance();
  }
  const std::vector<TrackLayoutCursor>& Cursors() const { return cursors_; }

 private:
  void ListCurrentNodes();

  std::vector<TrackLayoutCursor> cursors_, before_;
  TrackLayout::Nodes currentNodes_;
};

// Controls how far the road is built. It stops when enough road stands ahead of the runner, and repeats a node if the
// road would otherwise end while a theme loads.
class TrackBuilderLayoutBreadthTraverser final : public TrackLayoutBreadthTraverser {
 public:
  TrackBuilderLayoutBreadthTraverser(const ITrackSystemGameStateProvider& gameStateProvider,
                                     int minimumNumberOfNodesAhead, float minimumDistanceAhead)
      : gameStateProvider_(gameStateProvider),
        minimumNumberOfNodesAhead_(minimumNumberOfNodesAhead),
        minimumDistanceAhead_(minimumDistanceAhead) {}

  bool CanBuildMore() const;
  // Metres of road from the runner to the beginning of the cursor's node.
  float GetDistanceBetweenPlayerAndCursor(const TrackLayoutCursor& cursor) const;
  // Whether a fork or the minimum number of nodes lies between the runner and the cursor.
  bool HasEnoughNodesInFrontOfPlayer(const TrackLayoutCursor& cursor) const;

 protected:
  void AdvanceCursor(TrackLayoutCursor& cursor) override;

 private:
  bool MoreIsNeededAt(const TrackLayoutCursor& cursor) const;

  const ITrackSystemGameStateProvider& gameStateProvider_;
  int minimumNumberOfNodesAhead_;
  float minimumDistanceAhead_;  // metres
};

}  // namespace Ostrel::Nembra::RunnerMode
