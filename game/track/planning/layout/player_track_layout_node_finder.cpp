/*
 * Leads from the built segment that the runner was last on back to its node in the planned tree,
 * and announces the way taken when that node lies directly behind a fork. The last segment and its
 * node are remembered, so repeated calls neither search nor announce again.
 */
#include "game/track/planning/layout/player_track_layout_node_finder.h"

#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/runner/find_runner.h"

namespace Ostrel::Nembra::RunnerMode {

std::shared_ptr<TrackLayoutNode> FindNodeOf(const TrackLayout& layout, const Ref<TrackSegment>& segment) {
  std::shared_ptr<TrackLayoutNode> found;
  layout.TraverseBreadthFirst([&](TrackLayoutNode& node) {
    // A null segment would match the first node that is not built yet, so
    // FindCurrentTrackLayoutNode rules null out beforehand.
    if (node.Segment == segment) found = node.shared_from_this();
    return !found;
  });
  return found;
}

float RunnersDistanceToEndOf(const TrackLayoutNode& node) {
  const IRunnerPawn* const runner = FindRunner();
  return runner ? node.DistanceToEnd(runner->Transform().Position()) : node.SegmentLength();
}

std::shared_ptr<TrackLayoutNode> PlayerTrackLayoutNodeFinder::FindCurrentTrackLayoutNode() {
  const Ref<TrackSegment> segment = gameStateProvider_.GetLastTrackSegmentPlayerWasOn();
  if (!segment) return layout_->Root();
  if (segment == previousPlayerSegment_) return previousPlayerNode_;

  previousPlayerSegment_ = segment;
  // A failed search is remembered too, so null is returned until the segment changes.
  previousPlayerNode_ = FindNodeOf(*layout_, segment);
  const auto parent = previousPlayerNode_ ? previousPlayerNode_->Parent() : nullptr;
  if (parent && parent->IsATrackBranch()) {
    OnBranchChosen(parent->GetNextNodeIndex(*previousPlayerNode_));
    GameEventSystem::Report(CoreEvents::JunctionTaken, 1, 0);
  }
  return previousPlayerNode_;
}

}  // namespace Ostrel::Nembra::RunnerMode
