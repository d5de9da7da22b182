/*
 * Watches which segment the runner is on and takes down the road around him in two stages. When he
 * enters another segment, the links between segments are searched for those to remove; their lanes
 * leave the road at once, and they join toClean_, from which ReturnLooks gives back looks under a
 * budget for each frame. The segment directly behind waits in justLeft_ until he has moved far
 * enough.
 */
#include "game/track/building/track_clean_up.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "framework/pools/collection_pools.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/track/lanes/track_lanes_2.h"

namespace Ostrel::Nembra::RunnerMode {

static constexpr float MinimumDistanceToClearParent = 8;  // metres
static constexpr int MinimumLooksPerFrame = 16;
static constexpr int MostLooksWaiting = 2048;  // more than that return at once

void EditableLanes::Remove(const TrackSegment& segment, bool isJustLeft) {
  if (!Lanes) return;
  // Nodes held back by an earlier call go first; then this segment's own are either held back in
  // turn or removed now.
  Lanes->RemoveNodesFromLanes(std::exchange(ParentNodesToRemove, {}));
  auto nodes = SegmentToFusedNodes.extract(&segment);
  if (nodes && isJustLeft) {
    ParentNodesToRemove = std::move(nodes.mapped());
  } else if (nodes) {
    Lanes->RemoveNodesFromLanes(nodes.mapped());
  }
}

void TrackCleanUp::Update(const Ref<TrackSegment>& runnersSegment, Vec3 runner, bool mayStartAgain,
                          float secondsForLooks) {
  // Measured from where the runner was when he entered his segment: if that was at 100 on a
  // straight road, the one behind goes at 108, or later if mayStartAgain still holds it.
  if (justLeft_ && !mayStartAgain && Distance(runner, runnerWhenLeft_) >= MinimumDistanceToClearParent) {
    Remove(std::exchange(justLeft_, nullptr), true);
  }
  if (runnersSegment && runnersSegment != lastSeen_) {
    runnerWhenLeft_ = runner;
    RemoveOldSegments(*runnersSegment);
  }
  lastSeen_ = runnersSegment;
  ReturnLooks(secondsForLooks);
}

// Removes all segments connected with the runner's, except the next ones and the one directly behind.
void TrackCleanUp::RemoveOldSegments(TrackSegment& runnersSegment) {
  // The list keeps its order: the runner's segment, the next ones, those behind from index
  // `ahead`, the rest from `behind`. If P forks to R and S, O lies before P and N after R, a
  // runner on R gives R, N, P, O, S with ahead 2 and behind 3: P is spared, O and S go.
  const auto found = ListPool<Ref<TrackSegment>>::Get();
  found->push_back(&runnersSegment);
  found->insert(found->end(), runnersSegment.NextSegments().begin(), runnersSegment.NextSegments().end());
  const std::size_t ahead = found->size();
  const auto add = [&](const std::vector<Ref<TrackSegment>>& segments) {
    for (const Ref<TrackSegment>& segment : segments) {
      if (segment && std::ranges::find(*found, segment) == found->end()) found->push_back(segment);
    }
  };
  add(runnersSegment.PreviousSegments());
  const std::size_t behind = found->size();
  for (std::size_t i = ahead; i < found->size(); ++i) {
    // A copy, because add may grow the list and move its elements.
    const Ref<TrackSegment> segment = (*found)[i];
    add(segment->PreviousSegments());
    add(segment->NextSegments());
  }
  justLeft_ = behind > ahead ? (*found)[ahead] : nullptr;
  for (std::size_t i = behind; i < found->size(); ++i) Remove((*found)[i]);
}

void TrackCleanUp::Remove(const Ref<TrackSegment>& segment, bool isJustLeft) {
  TrackTrackLanes.Remove(*segment, isJustLeft);
  lanes_.RemoveSegment(*segment);
  segment->CleanUpReferences();
  toClean_.push_back(segment);
}

void TrackCleanUp::ReturnLooks(float seconds) {
  std::erase(toClean_, nullptr);  // stretches that somebody else has destroyed
  if (toClean_.empty()) return;
  int waiting = 0;
  for (const Ref<TrackSegment>& segment : toClean_) {
    waiting += static_cast<int>(segment->GetLookGameObjects().size());
    for (const auto& [part, root] : segment->PartInstanceToLODObject) waiting += root ? root->ChildCount() : 0;
  }
  // The share shrinks with what is left, so the minimum brings it to an end. At 0.02 s a frame and
  // 5 s, 2000 waiting give a share of 8, raised to 16. With 2500 waiting, 2484 would remain, more
  // than 2048, so the whole lot goes at once.
  int budget = static_cast<int>(std::ceil(Time::Delta() * static_cast<float>(waiting) / seconds));
  budget = std::max(budget, MinimumLooksPerFrame);
  if (waiting - budget > MostLooksWaiting) budget = waiting;

  while (!toClean_.empty() && budget > 0) {
    TrackSegment& segment = *toClean_.back();
    while (budget > 0 && !segment.PartInstanceToLODObject.empty()) budget -= segment.DestroyOneLODObject();
    for (; budget > 0 && !segment.GetLookGameObjects().empty(); --budget) segment.ReturnLastLook(lookPools_);
    if (!segment.GetLookGameObjects().empty()) return;
    toClean_.pop_back();
    segment.CleanUpSegment();
    SegmentIsDisposed(segment);
  }
  if (toClean_.empty()) lookPools_.ClearUnusedPools();
}

void TrackCleanUp::CleanUpReferences() {
  toClean_.push_back(justLeft_);
  // justLeft_ was not yet in the list and may be null, hence the erase after it is added.
  // SegmentIsDisposed is not called for these segments.
  std::erase(toClean_, nullptr);
  for (const Ref<TrackSegment>& segment : toClean_) segment->CleanUpSegment();
  toClean_.clear();
  lastSeen_ = justLeft_ = nullptr;
  TrackTrackLanes = {};
  SegmentIsDisposed.RemoveAll();
}

}  // namespace Ostrel::Nembra::RunnerMode
