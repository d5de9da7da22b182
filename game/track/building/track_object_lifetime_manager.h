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

class TrackBuilder;
class TrackCleanUp;

// Has the themes of the planned road in memory, and pools of their looks.
class ITrackAssetManager {
 public:
  virtual ~ITrackAssetManager() = default;
  virtual GameObjectPoolCollection& LookPools() = 0;
  virtual bool AllNodesLoadedTheme() const = 0;
};

// Makes the planned road stand, a little each frame, and takes away what lies behind the runner. The looks of a stretch
// come so fast that all are there before one could see them.
class TrackObjectLifetimeManager {
 public:
  TrackObjectLifetimeManager(std::shared_ptr<TrackLayoutNode> layoutRoot, ITrackAssetManager& assetManager,
                             ITrackSystemGameStateProvider& gameStateProvider, Vec3 startingPosition,
                             IRandomNumberGenerator& randomNumberGenerator,
                             const TrackSystemConfiguration& configuration);
  ~TrackObjectLifetimeManager();

  bool UpdateRunning(bool loopUntilDone);  // true when there is nothing left to do
  void UpdateTrackRootNode(std::shared_ptr<TrackLayoutNode> layoutRoot);
  bool JoinOn(double milliseconds);  // more than frames do by themselves; true when all that is near can be seen
  bool IsBuildingSegment() const;
  bool HasBuiltEnoughPlannedTrack() const;
  bool DoesTheTrackHaveLanes() const { return lanes_.DoesTheTrackHaveLanes(); }
  TrackLanes2& TrackTrackLanes2() { return lanes_; }  // all lanes that stand
  void CleanUpReferences();  // the run is over

  std::function<void(SceneObject&)> ObjectCreatedDelegateHack;  // sees each look that is placed
  Event<TrackSegment&> SegmentIsBuilt;  // with all its looks
  Event<TrackSegment&>& SegmentIsDisposed();

 private:
  // The looks that a stretch still lacks.
  struct Batch {
    Ref<TrackSegment> Segment;
    LookInstantiationOrders Orders;
    double Due;  // seconds of game time, when it could be seen
  };
  float TimeUntilSeen(const TrackSegment& segment) const;  // seconds
  int OrdersForThisFrame() const;
  void MakeLook(Batch& batch);
  void FinishBuiltSegments();
  Vec3 WhereOneIs() const;
  void JoinNearSegments();

  GameObjectPoolCollection& lookPools_;
  ITrackSystemGameStateProvider& gameStateProvider_;
  TrackLanes2 lanes_;
  std::unique_ptr<TrackBuilder> builder_;
  std::unique_ptr<TrackCleanUp> cleanUp_;
  std::deque<Batch> batches_;  // the nearest stretch first
  std::vector<Ref<TrackSegment>> apart_;  // have all looks, but are too far away to be drawn
  std::vector<Ref<engine::MergedParts>> joining_;
  Vec3 start_;  // where the runner will be
};

}  // namespace Ostrel::Nembra::RunnerMode
