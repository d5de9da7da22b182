#pragma once
#include <deque>
#include <functional>
#include <memory>

#include "engine/data/event.h"
#include "engine/merging/merged_parts.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/track/lanes/track_lanes_2.h"
#include "game/track/planning/track_system.h"
#include "game/track/themes/look_instantiation_order.h"

namespace Ostrel::Nembra::RunnerMode {

struct EditableLanes;
class TrackBuilder;
class TrackCleanUp;

// Loads the themes of the planned road and keeps the pools of their looks.
class ITrackAssetManager {
 public:
  virtual ~ITrackAssetManager() = default;
  virtual GameObjectPoolCollection& LookPools() = 0;
  virtual bool AllNodesLoadedTheme() const = 0;
};

// Builds the planned road a little each frame and removes the road behind the runner. All looks of a stretch are made
// before the camera can see it.
class TrackObjectLifetimeManager {
 public:
  TrackObjectLifetimeManager(std::shared_ptr<TrackLayoutNode> layoutRoot, ITrackAssetManager& assetManager,
                             ITrackSystemGameStateProvider& gameStateProvider, Vec3 startingPosition,
                             IRandomNumberGenerator& randomNumberGenerator,
                             const TrackSystemConfiguration& configuration);
  ~TrackObjectLifetimeManager();

  // Returns whether nothing is left to do; `loopUntilDone` builds all in one call.
  bool UpdateRunning(bool loopUntilDone);
  void UpdateTrackRootNode(std::shared_ptr<TrackLayoutNode> layoutRoot);
  // Merges looks for so many milliseconds, in addition to each frame's share. Returns whether all near stretches are
  // complete.
  bool MergeLooks(double milliseconds);
  bool IsBuildingSegment() const;
  bool HasBuiltEnoughPlannedTrack() const;
  int SegmentsBuilt() const { return segmentsBuilt_; }  // counts those whose looks are still to be made, too
  bool DoesTheTrackHaveLanes() const { return lanes_.DoesTheTrackHaveLanes(); }
  TrackLanes2& TrackTrackLanes2() { return lanes_; }  // the lanes of all built segments
  EditableLanes& TrackTrackLanes();  // the same for tools that edit lanes; empty in runs
  void CleanUpReferences();  // call at the end of a run

  std::function<void(SceneObject&)> ObjectCreatedDelegateHack;  // called with each new look
  Event<TrackSegment&> SegmentIsBuilt;  // called when all looks of a segment are made
  Event<TrackSegment&>& SegmentIsDisposed();

 private:
  // The looks that a segment still lacks.
  struct Batch {
    Ref<TrackSegment> Segment;
    LookInstantiationOrders Orders;
    double Started, Due;  // game time in seconds between which they are made
  };
  float MeanSecondsForLooks() const;  // of the stretches that still lack looks
  int OrdersForThisFrame() const;
  void MakeLook(Batch& batch);
  void FinishBuiltSegments();
  Vec3 RunnerPosition() const;
  void MergeNearSegments();

  GameObjectPoolCollection& lookPools_;
  ITrackSystemGameStateProvider& gameStateProvider_;
  TrackLanes2 lanes_;
  std::unique_ptr<TrackBuilder> builder_;
  std::unique_ptr<TrackCleanUp> cleanUp_;
  int segmentsBuilt_ = 0;
  std::deque<Batch> batches_;  // the nearest stretch first
  std::vector<Ref<TrackSegment>> apart_;  // segments that have all looks, but are too far away to be merged and drawn
  std::vector<Ref<engine::MergedParts>> joining_;  // near segments whose looks are being merged
  Vec3 start_;  // position at which the runner starts
  Ref<SceneObject> trackLanes_;  // an empty object, for tools that look for it by its name
};

}  // namespace Ostrel::Nembra::RunnerMode
