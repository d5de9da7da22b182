/*
 * Moves cursors down the planned tree a step at a time, with one cursor for each way once a fork
 * is passed. TrackLayoutBreadthTraverser keeps the cursors and a matching list of their nodes,
 * while TrackBuilderLayoutBreadthTraverser decides whether a cursor moves. It weighs the road
 * ahead of the runner against two minimums and the state of the themes. If a theme is late and the
 * runner comes close, it asks the road to repeat a node.
 */
#include "game/track/planning/layout/track_layout_breadth_traverser.h"

#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/follow_lands.h"
#include "game/track/planning/layout/player_track_layout_node_finder.h"

namespace Ostrel::Nembra::RunnerMode {

bool TrackLayoutCursor::NextThemeIsLoaded() const {
  if (CurrentNode->IsLeafNode() || CurrentNode->IsATrackBranch() || !CurrentNode->ThemeWasLoaded()) return true;
  // Looks two nodes ahead: in A -> B -> C without forks, a cursor on A waits for the theme of C.
  // If B is a fork, its ways must be planned and, where there is a road, all themes loaded.
  const TrackLayoutNode& next = *CurrentNode->Next()[0];
  if (next.IsATrackBranch()) {
    const TrackSystem* const system = RoadOfTheRun();
    return !next.IsLeafNode() && (!system || system->AllThemesLoaded());
  }
  return next.IsLeafNode() || next.Next()[0]->IsATrackBranch() || next.Next()[0]->ThemeWasLoaded();
}

void TrackLayoutBreadthTraverser::Reset(std::shared_ptr<TrackLayoutNode> startingNode) {
  cursors_.clear();
  currentNodes_.clear();
  if (!startingNode) return;
  cursors_.emplace_back(startingNode);
  currentNodes_.push_back(std::move(startingNode));
}

void TrackLayoutBreadthTraverser::Advance() {
  before_.swap(cursors_);
  cursors_.clear();
  for (TrackLayoutCursor& cursor : before_) {
    // A planned fork is replaced by its ways without asking AdvanceCursor, so A and a fork with
    // ways L and R become the node after A, if A moves, then L and R. A fork without next nodes
    // keeps its cursor until they are planned.
    if (cursor.CurrentNode->IsATrackBranch() && !cursor.CurrentNode->IsLeafNode()) {
      for (const auto& next : cursor.CurrentNode->Next()) cursors_.emplace_back(next);
      continue;
    }
    if (!cursor.CurrentNode->IsATrackBranch()) AdvanceCursor(cursor);
    cursors_.push_back(cursor);
  }
  before_.clear();
  ListCurrentNodes();
}

void TrackLayoutBreadthTraverser::ListCurrentNodes() {
  currentNodes_.clear();
  for (const TrackLayoutCursor& cursor : cursors_) currentNodes_.push_back(cursor.CurrentNode);
}

void TrackLayoutBreadthTraverser::CleanUpCursors() {
  std::erase_if(cursors_, [](const TrackLayoutCursor& cursor) {
    // A node that was disposed of has no blueprint any more, so its cursor goes as well.
    const auto& blueprint = cursor.CurrentNode->SegmentBlueprint;
    return !blueprint || !blueprint->BlueprintRoot();
  });
  ListCurrentNodes();
}

void TrackBuilderLayoutBreadthTraverser::AdvanceCursor(TrackLayoutCursor& cursor) {
  if (!cursor.CanAdvance()) return;
  if (cursor.NextThemeIsLoaded()) {
    if (MoreIsNeededAt(cursor)) cursor.Advance();
    return;
  }
  // While the theme is missing, the cursor waits as long as enough road lies ahead. With a minimum
  // of 100 m it waits at 120 m, and at 80 m it moves on only if the node could be repeated or
  // there is no road.
  if (GetDistanceBetweenPlayerAndCursor(cursor) >= minimumDistanceAhead_) return;
  TrackSystem* const system = RoadOfTheRun();
  if (!system || system->TryRepeatNodeInLayout(cursor.CurrentNode)) cursor.Advance();
}

bool TrackBuilderLayoutBreadthTraverser::MoreIsNeededAt(const TrackLayoutCursor& cursor) const {
  return GetDistanceBetweenPlayerAndCursor(cursor) < minimumDistanceAhead_ || !HasEnoughNodesInFrontOfPlayer(cursor);
}

bool TrackBuilderLayoutBreadthTraverser::CanBuildMore() const {
  return std::ranges::any_of(
      Cursors(), [this](const TrackLayoutCursor& cursor) { return cursor.CanAdvance() && MoreIsNeededAt(cursor); });
}

float TrackBuilderLayoutBreadthTraverser::GetDistanceBetweenPlayerAndCursor(const TrackLayoutCursor& cursor) const {
  auto node = cursor.CurrentNode->Parent();
  if (!node) return 0;
  const TrackSystem* const system = RoadOfTheRun();
  const auto runnersNode = system ? system->GetCurrentTrackNode() : nullptr;
  float distance = 0;
  // Sums the stretches between the runner's node and the cursor's, without the latter. With 5 m
  // left on the runner's node, then 20 m and 30 m, the result is 55. If the runner's node is not
  // met, the sum goes back to the root.
  for (; node && node != runnersNode; node = node->Parent()) distance += node->SegmentLength();
  // A fork's length is left out, because it depends on the way that the runner will take.
  return node && !node->IsATrackBranch() ? distance + RunnersDistanceToEndOf(*node) : distance;
}

bool TrackBuilderLayoutBreadthTraverser::HasEnoughNodesInFrontOfPlayer(const TrackLayoutCursor& cursor) const {
  auto node = cursor.CurrentNode->Parent();
  if (!node) return false;
  const Ref<TrackSegment> runnersSegment = gameStateProvider_.GetLastTrackSegmentPlayerWasOn();
  int count = 0;
  while (count < minimumNumberOfNodesAhead_) {
    const auto parent = node->Parent();
    // The test for a segment keeps an unbuilt node from matching when the runner has no segment
    // yet. Counting starts above the cursor's parent: with a minimum of 2, three nodes must lie
    // between the runner's node and the cursor's.
    if (!parent || (parent->Segment && parent->Segment == runnersSegment)) return false;
    node = parent;
    ++count;
    // A fork met on the way ends the count early as enough.
    if (node->IsATrackBranch()) return true;
  }
  return true;
}

}  // namespace Ostrel::Nembra::RunnerMode
