/*
 * Does a frame's work on the built road: old stretches are cleared, the builder takes its step,
 * and a finished stretch becomes a batch whose ordered looks are made under a budget. A batch
 * without orders left is reported through SegmentIsBuilt and waits in apart_ until it is near
 * enough for joining_, where MergeLooks works on its meshes. Clean-up returns looks to the pools
 * from which new ones are taken, and it shares lanes_ with the builder.
 */
#include "game/track/building/track_object_lifetime_manager.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

#include "engine/loop/time.h"
#include "engine/merging/merged_parts.h"
#include "engine/objects/world.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/detail_group.h"
#include "framework/pools/collection_pools.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/building/track_builder.h"
#include "game/track/building/track_clean_up.h"
#include "game/track/runner/find_runner.h"

namespace Ostrel::Nembra::RunnerMode {

// All looks of a stretch are made before the runner comes so near, although the camera sees farther: guards measure the
// obstacles up to 250 m ahead.
static constexpr float LooksAreMadeUpTo = 300;  // metres
// Also keeps the time handed to TrackCleanUp, which divides by it, above zero.
static constexpr float LeastSecondsForLooks = 0.25f;

static float SecondsForLooks(const TrackSegment& segment, const IRunnerPawnStatus* runner) {
  if (!runner || runner->CountdownStats().Distance <= 0) return LeastSecondsForLooks;
  // A stretch 400 m away and a runner at 20 m/s give (400 - 300) / 20 - 0.1 = 4.9 seconds. One
  // nearer than 300 m gives a negative value and gets the least time.
  const float metres = Distance(segment.Owner().Position(), runner->Center()) - LooksAreMadeUpTo;
  return std::max(metres / runner->ForwardSpeed() - 0.1f, LeastSecondsForLooks);
}

// In most lands the road bends out of sight some 90 m ahead, and merging the looks takes some seconds. Merging farther
// stretches would only fill memory.
static constexpr float JoinedFrom = 140;  // metres from the runner

TrackObjectLifetimeManager::TrackObjectLifetimeManager(std::shared_ptr<TrackLayoutNode> layoutRoot,
                                                       ITrackAssetManager& assetManager,
                                                       ITrackSystemGameStateProvider& gameStateProvider,
                                                       Vec3 startingPosition,
                                                       IRandomNumberGenerator& randomNumberGenerator,
                                                       const TrackSystemConfiguration& configuration)
    : lookPools_(assetManager.LookPools()),
      gameStateProvider_(gameStateProvider),
      builder_(std::make_unique<TrackBuilder>(lanes_, gameStateProvider, startingPosition, randomNumberGenerator,
                                              configuration)),
      cleanUp_(std::make_unique<TrackCleanUp>(lanes_, lookPools_)),
      start_(startingPosition),
      trackLanes_(&world->Create("TrackLanes (spawned via TrackObjectLifetimeManager)")) {
  UpdateTrackRootNode(std::move(layoutRoot));
}

TrackObjectLifetimeManager::~TrackObjectLifetimeManager() { Destroy(trackLanes_); }

void TrackObjectLifetimeManager::UpdateTrackRootNode(std::shared_ptr<TrackLayoutNode> layoutRoot) {
  builder_->UpdateTrackRootNode(std::move(layoutRoot));
}

bool TrackObjectLifetimeManager::IsBuildingSegment() const { return builder_->IsBuildingSegment(); }

bool TrackObjectLifetimeManager::HasBuiltEnoughPlannedTrack() const { return builder_->HasBuiltEnoughPlannedTrack(); }

Event<TrackSegment&>& TrackObjectLifetimeManager::SegmentIsDisposed() { return cleanUp_->SegmentIsDisposed; }

EditableLanes& TrackObjectLifetimeManager::TrackTrackLanes() { return cleanUp_->TrackTrackLanes; }

void TrackObjectLifetimeManager::CleanUpReferences() {
  batches_.clear();
  apart_.clear();
  joining_.clear();
  cleanUp_->CleanUpReferences();
  builder_->CleanUpBuilder();
  SegmentIsBuilt.RemoveAll();
}

bool TrackObjectLifetimeManager::UpdateRunning(bool loopUntilDone) {
  const IRunnerPawnStatus* const runner = FindRunner();
  // Comes first so that looks returned here can serve the batches below in the same frame. Its
  // pace follows that of the new looks.
  cleanUp_->Update(gameStateProvider_.GetLastTrackSegmentPlayerWasOn(), runner ? runner->Center() : Vec3(0),
                   gameStateProvider_.MayStartStretchAgain(), MeanSecondsForLooks());

  do {
    if (auto built = builder_->Update(loopUntilDone)) {
      TrackSegment& segment = *built->Segment;
      ++segmentsBuilt_;
      // DrawTogether takes this component for granted, so it has to be there before the first look
      // is made.
      segment.Owner().Add<MergedParts>();
      batches_.push_back(
          {&segment, std::move(built->Orders), Time::Now(), Time::Now() + SecondsForLooks(segment, runner)});
    }
  } while (loopUntilDone && builder_->IsBuildingSegment());

  std::erase_if(batches_, [](const Batch& batch) { return !batch.Segment; });  // the runner took another way
  // The search starts anew for each look: older batches come first, and making a look may add
  // orders to its batch.
  for (int budget = loopUntilDone ? std::numeric_limits<int>::max() : OrdersForThisFrame(); budget > 0; --budget) {
    const auto next = std::ranges::find_if(batches_, [](const Batch& batch) { return !batch.Orders.empty(); });
    if (next == batches_.end()) break;
    MakeLook(*next);
  }
  // In this order a stretch completed in this frame can also start merging in it.
  FinishBuiltSegments();
  MergeNearSegments();
  return !builder_->IsBuildingSegment() && batches_.empty();
}

float TrackObjectLifetimeManager::MeanSecondsForLooks() const {
  if (batches_.empty()) return TrackCleanUp::SecondsWithoutNewLooks;
  double all = 0;
  // The whole span a batch was given, not what is left of it: spans of 4.9 and 0.25 seconds give a
  // mean of 2.575.
  for (const Batch& batch : batches_) all += batch.Due - batch.Started;
  return static_cast<float>(all / static_cast<double>(batches_.size()));
}

// Spreads the looks of each stretch evenly over the time until they are due.
int TrackObjectLifetimeManager::OrdersForThisFrame() const {
  float orders = 0;
  for (const Batch& batch : batches_) {
    const auto left = static_cast<float>(batch.Due - Time::Now());
    // Worked out again each frame, so orders added meanwhile spread over the time that remains.
    // 300 orders with 5 s left at 0.02 s a frame give 1.2, rounded up to 2 after the batches are
    // summed. In the last frame before the due time, and after it, the share is 1.
    const float share = left > Time::Delta() ? Time::Delta() / left : 1;
    orders += static_cast<float>(batch.Orders.size()) * share;
  }
  return static_cast<int>(std::ceil(orders));
}

// Merges the meshes of looks that never move with the rest of the segment, to save draw calls.
static void DrawTogether(SceneObject& look, TrackSegment& segment) {
  if (look.FindInChildren<IRunnerPawnCollidable>()) return;  // it breaks, moves or disappears
  auto& merged = *segment.Owner().Find<MergedParts>();
  const auto renderers = ListPool<MeshRenderer*>::Get();
  look.FindAllInChildren(*renderers);
  for (MeshRenderer* const renderer : *renderers) {
    // Detail groups switch their meshes by distance.
    if (!renderer->Owner().FindInParents<DetailGroup>()) merged.AddPart(*renderer);
  }
}

void TrackObjectLifetimeManager::MakeLook(Batch& batch) {
  // Taken out of the queue first, because Instance gets that queue and may add to it. An order
  // that cannot be instanced is dropped, yet uses up one of the frame's budget.
  const auto order = std::move(batch.Orders.front());
  batch.Orders.pop_front();
  if (!order->CanBeInstanced(lookPools_)) return;
  const Ref<SceneObject> look = order->Instance(lookPools_, batch.Orders);
  DrawTogether(*look, *batch.Segment);
  if (ObjectCreatedDelegateHack) ObjectCreatedDelegateHack(*look);
}

void TrackObjectLifetimeManager::FinishBuiltSegments() {
  std::vector<Ref<TrackSegment>> finished;
  std::erase_if(batches_, [&](const Batch& batch) {
    if (batch.Orders.empty()) finished.push_back(batch.Segment);
    return batch.Orders.empty();
  });
  // Listeners are called after erase_if has ended, so they do not meet batches_ while it is being
  // rearranged.
  for (const Ref<TrackSegment>& segment : finished) {
    apart_.push_back(segment);
    SegmentIsBuilt(*segment);
  }
}

// Camera flights have no runner.
Vec3 TrackObjectLifetimeManager::RunnerPosition() const {
  if (const IRunnerPawnStatus* const runner = FindRunner()) return runner->Center();
  // The camera counts once the game state knows a segment; until then, or without a camera, the
  // start is used.
  const Camera* const camera = gameStateProvider_.GetLastTrackSegmentPlayerWasOn() ? Camera::Main() : nullptr;
  return camera ? camera->Owner().Position() : start_;
}

void TrackObjectLifetimeManager::MergeNearSegments() {
  const Vec3 here = RunnerPosition();
  std::erase_if(joining_, [](const auto& merged) { return !merged || merged->Done(); });
  std::erase_if(apart_, [&](const Ref<TrackSegment>& segment) {
    if (!segment) return true;
    if (Distance(segment->Owner().Position(), here) > JoinedFrom) return false;
    // A stretch comes to apart_ after its last order, so DrawTogether adds no part to it after
    // Close.
    joining_.emplace_back(segment->Owner().Find<MergedParts>())->Close();
    return true;
  });
}

bool TrackObjectLifetimeManager::MergeLooks(double milliseconds) {
  const double end = Time::Wall() + milliseconds / 1000;
  // all_of stops at the first Step that returns false, so the oldest merge gets the time first and
  // the others what it leaves: of 2 ms, 0.5 remain after a Step of 1.5. With nothing to merge the
  // answer is true.
  return std::ranges::all_of(joining_, [&](const Ref<engine::MergedParts>& merged) {
    return merged->Step((end - Time::Wall()) * 1000);
  });
}

}  // namespace Ostrel::Nembra::RunnerMode
