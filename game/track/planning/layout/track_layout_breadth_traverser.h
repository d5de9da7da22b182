#pragma once
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_game_state_provider.h"

namespace Ostrel::Nembra::RunnerMode {

// Stands on one node of the plan and goes forwards.
class TrackLayoutCursor {
 public:
  explicit TrackLayoutCursor(std::shared_ptr<TrackLayoutNode> node) : CurrentNode(std::move(node)) {}

  bool CanAdvance() const { return CurrentNode->Next().size() == 1; }
  void Advance() { CurrentNode = CurrentNode->Next()[0]; }
  bool NextThemeIsLoaded() const;  // of what follows the next node: building needs it there

  std::shared_ptr<TrackLayoutNode> CurrentNode;
};

// Walks all ways of the plan at once, a node at each step.
class TrackLayoutBreadthTraverser {
 public:
  virtual ~TrackLayoutBreadthTraverser() = default;

  void Reset(std::shared_ptr<TrackLayoutNode> startingNode);  // null: stands nowhere
  void Advance();
  const TrackLayout::Nodes& CurrentNodes() const { return currentNodes_; }  // that the last step reached, from the left
  void CleanUpCursors();  // forgets those whose stretch is gone

 protected:
  virtual void AdvanceCursor(TrackLayoutCursor& cursor) {  // one that stands at no fork
    if (cursor.CanAdvance()) cursor.Advance();
  }
  const std::vector<TrackLayoutCursor>& Cursors() const { return cursors_; }

 private:
  void ListCurrentNodes();

  std::vector<TrackLayoutCursor> cursors_, before_;
  TrackLayout::Nodes currentNodes_;
};

// Leads the building of the road: it waits when enough stands ahead of the runner, and repeats a node rather than let
// the road end while a theme is being loaded.
class TrackBuilderLayoutBreadthTraverser final : public TrackLayoutBreadthTraverser {
 public:
  TrackBuilderLayoutBreadthTraverser(const ITrackSystemGameStateProvider& gameStateProvider,
                                     int minimumNumberOfNodesAhead, float minimumDistanceAhead)
      : gameStateProvider_(gameStateProvider),
        minimumNumberOfNodesAhead_(minimumNumberOfNodesAhead),
        minimumDistanceAhead_(minimumDistanceAhead) {}

  bool CanBuildMore() const;
  // Metres of road from the runner to the cursor's node.
  float GetDistanceBetweenPlayerAndCursor(const TrackLayoutCursor& cursor) const;
  // A fork lies between them, or as many nodes as are wanted.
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
